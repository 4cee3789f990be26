#pragma once
#include "engine/base/Ref.h"

#include <string>
#include <string_view>
#include <vector>

namespace seaside {

class TBeg;

// The registry of all bags.
class BegManager {
 public:
  void Init() {}
  void OnGameStart() {}
  void OnArchiveTimeStamp() {}
  void OnGameEnd() {}

  void NotifyAddBeg(Ref<TBeg> beg);  // every new bag tells of itself

  // What belongs to the player: pockets, wardrobe, fridge...
  std::vector<Ref<TBeg>> GetAllPlayerBegs(bool exceptMain);  // without what it carries and wears
  bool PlayerHasItem(std::string_view itemId, bool includeMain);
  bool PlayerHasAnyItem(const std::vector<std::string>& itemIds, bool includeMain);

 private:
  std::vector<Ref<TBeg>> _allBegs;
};

}  // namespace seaside
