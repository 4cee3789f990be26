#pragma once
#include "engine/base/Ref.h"

#include <set>
#include <string>
#include <string_view>
#include <vector>

namespace seaside {

class BegItem;
class TBeg;

// Knows all bags of a game, and updates their items as time passes.
class BegManager : public Tracked {
 public:
  using ItemIds = std::set<std::string, std::less<>>;

  void OnGameStart();
  void OnArchiveTimeStamp();  // after loading, spoiling continues from the time of the save
  void OnGameEnd();

  void NotifyAddBeg(Ref<TBeg> beg);  // called by each new bag
  void TickMinute();                 // spoils food and removes expired tags
  // Makes food as old as it is, also after days outside of a bag.
  static void Spoil(BegItem& item, float speedOfBag = 1);

  // The player's bags: pockets, wardrobe, fridge and so on. "Main" are the things that the player carries and
  // wears.
  std::vector<Ref<TBeg>> GetAllPlayerBegs(bool exceptMain);
  bool PlayerHasItem(std::string_view itemId, bool includeMain);
  bool PlayerHasAnyItem(const std::vector<std::string>& itemIds, bool includeMain);
  ItemIds GetAllOwnedItemIds(bool includeMain);
  static void CollectItemsFromBeg(const TBeg& beg, ItemIds& ids);

 private:
  const std::vector<Ref<TBeg>>& AllBegs();  // without the destroyed ones

  std::vector<Ref<TBeg>> _allBegs;
};

}  // namespace seaside
