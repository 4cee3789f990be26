/*
 * Holds the list of the game's bags and lets time pass for what is in them. New bags enter
 * themselves through NotifyAddBeg, and AllBegs drops the destroyed ones whenever the list is
 * needed. TickMinute ages the items by the time since their own last_check_stamp, then takes off
 * expired tags. After loading, OnArchiveTimeStamp must set those stamps to the present, or the
 * next tick would count the gap as well.
 */
#include "items/bags/BegManager.h"

#include "characters/state/PlayerState.h"
#include "core/Game.h"
#include "core/InGameManager.h"
#include "core/MESSAGE_TYPE.h"
#include "core/MessageDispatcher.h"
#include "core/time/G_Time.h"
#include "engine/base/Numbers.h"
#include "homes/furniture/SII_CapeVilla.h"
#include "items/bags/TBeg.h"
#include "items/use/ItemUseManager.h"
#include "tables/ItemConfig.h"

#include <algorithm>

namespace seaside {

namespace {

constexpr float kFrozenSpeed = 0.01f;
constexpr const char *kVillaKey = "CapeVillaOwnershipKey", *kSpoiled = "bian_zhi";

bool IsFood(const BegItem& item) { return InGameManager::instance->ItemUseMgr().IsFood(item.itemId); }

// In older games boxes, cards, pearls and vehicles spoiled, too.
void Restore(BegItem& item) {
  if (!item.CheckHasTag(kSpoiled) || IsFood(item)) return;
  item.RemoveTag(kSpoiled);
  // Spoil has halved these values and cut off fractions, so doubling can't bring them back: 5
  // became 2. The table has the full ones.
  item._add_property = item.Config().Properties();
}

void ExpireTags(BegItem& item, int64_t now) {
  // Collects the keys first, because removing entries inside the loop would change the dictionary
  // that it walks. A tag set at 100 for 60 seconds goes at 160.
  std::vector<std::string> expired;
  for (const auto& [key, tag] : item._dynamicTagDict)
    if (now - tag->start_time_stamp >= tag->custain_seconds) expired.push_back(key);
  for (const std::string& tag : expired) {
    item._dynamicTagDict.Remove(tag);
    item.RemoveTag(tag, /*toChildren=*/true);
  }
}

}  // namespace

void BegManager::OnGameStart() {
  Clock().minuteUpdate.Set(this, [this] { TickMinute(); });
  Messages().AddListener(MESSAGE_TYPE::NEW_ITEM, SII_CapeVilla::OnPlayerItemReceived, kVillaKey, this);
}

void BegManager::OnGameEnd() {
  Clock().minuteUpdate.RemoveAll(this);
  Messages().removeListener(MESSAGE_TYPE::NEW_ITEM, kVillaKey);
}

void BegManager::OnArchiveTimeStamp() {
  for (const Ref<TBeg>& beg : AllBegs())
    for (const TBeg::Item& item : beg->GetAllBegItems()) {
      item->last_check_stamp = GameSeconds();
      Restore(*item);
    }
}

void BegManager::NotifyAddBeg(Ref<TBeg> beg) { _allBegs.push_back(beg); }

const std::vector<Ref<TBeg>>& BegManager::AllBegs() {
  std::erase_if(_allBegs, [](const Ref<TBeg>& beg) { return !beg; });
  return _allBegs;
}

void BegManager::Spoil(BegItem& item, float speedOfBag) {
  const int64_t now = GameSeconds();
  // The exchange stores the new stamp and yields the old one, so no second counts twice, however
  // often AddItem and the ticks call this.
  const auto elapsed = static_cast<float>(now - std::exchange(item.last_check_stamp, now));
  const ItemConfig& row = item.Config();
  if (row.gobadHours <= 0) return;  // never spoils
  const bool isFood = row.ItemType == BegItemType::FOOD_;
  const float cold = isFood && item.CheckHasTag("leng_dong") ? kFrozenSpeed : 1;
  // With gobadHours 10, an hour at speed 1 adds 0.1 and a frozen hour 0.001, so food lasts 10 or
  // 1000 hours.
  item.gobad_process += speedOfBag * (cold * (1.f / static_cast<float>(row.gobadHours) * elapsed / 3600));
  // The check for the tag makes the halving below happen only once.
  if (!isFood || item.gobad_process < 1 || item.CheckHasTag(kSpoiled) || !IsFood(item)) return;
  item.AddTag(kSpoiled, /*toChildren=*/true);
  for (auto& [key, value] : item._add_property) value = static_cast<float>(Truncate(value / 2));
}

void BegManager::TickMinute() {
  const int64_t now = GameSeconds();
  for (const Ref<TBeg>& beg : AllBegs())
    for (const TBeg::Item& item : beg->GetAllBegItems()) {
      // Goes before ExpireTags, so that a temporary frozen tag that ends now still slows the time
      // since the last check.
      Spoil(*item, beg->_begGoBadSpeedRatio);
      ExpireTags(*item, now);
    }
}

std::vector<Ref<TBeg>> BegManager::GetAllPlayerBegs(bool exceptMain) {
  std::vector<Ref<TBeg>> begs;
  for (const Ref<TBeg>& beg : AllBegs()) {
    if (exceptMain && (beg->BegId() == "main" || beg->BegId() == "equip")) continue;
    if (beg->OwningPlayer() && beg->OwningPlayer()->IsPlayer()) begs.push_back(beg);
  }
  return begs;
}

bool BegManager::PlayerHasItem(std::string_view itemId, bool includeMain) {
  return std::ranges::any_of(GetAllPlayerBegs(!includeMain),
                             [itemId](const Ref<TBeg>& beg) { return beg->GetItemNumber(itemId) > 0; });
}

bool BegManager::PlayerHasAnyItem(const std::vector<std::string>& itemIds, bool includeMain) {
  return std::ranges::any_of(itemIds, [&](const std::string& id) { return PlayerHasItem(id, includeMain); });
}

BegManager::ItemIds BegManager::GetAllOwnedItemIds(bool includeMain) {
  ItemIds ids;
  for (const Ref<TBeg>& beg : GetAllPlayerBegs(!includeMain)) CollectItemsFromBeg(*beg, ids);
  return ids;
}

void BegManager::CollectItemsFromBeg(const TBeg& beg, ItemIds& ids) {
  // The set keeps each id once, however many bags or stacks have it.
  for (const TBeg::Item& item : beg.GetAllBegItems()) ids.insert(item->itemId);
}

}  // namespace seaside
