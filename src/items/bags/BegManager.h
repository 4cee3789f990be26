#pragma once
#include "engine/base/Ref.h"

#include <set>
#include <string>
#include <string_view>
#include <vector>

namespace seaside {

class TBeg;

// Knows all bags of a game, and lets time pass for what lies in them.
class BegManager : public Tracked {
 public:
  using ItemIds = std::set<std::string, std::less<>>;

  void OnGameStart();
  void OnArchiveTimeStamp();  // a save was loaded: spoiling goes on from its time
  void OnGameEnd();

  void NotifyAddBeg(Ref<TBeg> beg);  // every new bag tells of itself
  void TickMinute();                 // food spoils, and tags pass

  // What belongs to the player: pockets, wardrobe, fridge... "Main" is what it carries and wears.
  std::vector<Ref<TBeg>> GetAllPlayerBegs(bool exceptMain);
  bool PlayerHasItem(std::string_view itemId, bool includeMain);
  bool PlayerHasAnyItem(const std::vector<std::string>& itemIds, bool includeMain);
  ItemIds GetAllOwnedItemIds(bool includeMain);
  static void CollectItemsFromBeg(const TBeg& beg, ItemIds& ids);

 private:
  const std::vector<Ref<TBeg>>& AllBegs();  // those that are still there

  std::vector<Ref<TBeg>> _allBegs;
};

}  // namespace seaside
