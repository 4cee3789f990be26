/*
 * Keeps the bags that report themselves through `NotifyAddBeg` and answers questions about the
 * player's ones. The item questions go through `GetAllPlayerBegs`, so they share its choice of
 * bags.
 */
#include "items/BegManager.h"

#include "characters/PlayerState.h"
#include "items/TBeg.h"

#include <algorithm>

namespace seaside {

void BegManager::NotifyAddBeg(Ref<TBeg> beg) { _allBegs.push_back(beg); }

std::vector<Ref<TBeg>> BegManager::GetAllPlayerBegs(bool exceptMain) {
  // Bags that are gone leave empty references, which must go before the loop below uses them.
  std::erase_if(_allBegs, [](const Ref<TBeg>& beg) { return !beg; });
  std::vector<Ref<TBeg>> begs;
  for (const Ref<TBeg>& beg : _allBegs) {
    if (exceptMain && (beg->BegId() == "main" || beg->BegId() == "equip")) continue;
    if (beg->OwningPlayer() && beg->OwningPlayer()->IsPlayer()) begs.push_back(beg);
  }
  return begs;
}

bool BegManager::PlayerHasItem(std::string_view itemId, bool includeMain) {
  return PlayerHasAnyItem({std::string(itemId)}, includeMain);
}

bool BegManager::PlayerHasAnyItem(const std::vector<std::string>& itemIds, bool includeMain) {
  // The two flags are opposites: `includeMain` true means `exceptMain` false.
  const std::vector<Ref<TBeg>> begs = GetAllPlayerBegs(!includeMain);
  return std::any_of(begs.begin(), begs.end(), [&itemIds](const Ref<TBeg>& beg) {
    return std::any_of(itemIds.begin(), itemIds.end(),
                       [&beg](const std::string& id) { return beg->GetItemNumber(id) > 0; });
  });
}

}  // namespace seaside
