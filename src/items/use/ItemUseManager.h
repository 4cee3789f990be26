#pragma once
#include "engine/base/OrderedMap.h"
#include "engine/base/Ref.h"

#include <memory>
#include <string>
#include <string_view>

namespace seaside {

class BegItem;
class PawnController;

// Uses one unit of an item. Returns true if the unit is used up; the bag then removes it.
using ItemUseFunc = bool (*)(Ref<PawnController> user, const std::shared_ptr<BegItem>& item);

// Knows the effect of each item. Items are always used through `TBeg::UseItem`.
class ItemUseManager {
 public:
  void Init();
  bool UseItem(Ref<PawnController> user, const std::shared_ptr<BegItem>& item) const;
  ItemUseFunc GetUseFunc(std::string_view itemId) const;  // none if the item can't be used
  // It is eaten or drunk, perhaps once it is cooked. Boxes, cards, pearls and vehicles are used up, too.
  bool IsFood(std::string_view itemId) const;

 private:
  OrderedMap<std::string, ItemUseFunc> _itemFunDict;
};

}  // namespace seaside
