#pragma once
#include "engine/base/OrderedMap.h"
#include "engine/base/Ref.h"

#include <memory>
#include <string>
#include <string_view>

namespace seaside {

class BegItem;
class PawnController;

// One use of an item. True: a unit is used up, and the bag takes it away.
using ItemUseFunc = bool (*)(Ref<PawnController> user, const std::shared_ptr<BegItem>& item);

// What happens when an item is used. Everybody gets here through `TBeg::UseItem`.
class ItemUseManager {
 public:
  void Init();
  bool UseItem(Ref<PawnController> user, const std::shared_ptr<BegItem>& item) const;
  ItemUseFunc GetUseFunc(std::string_view itemId) const;  // none: it can't be used

 private:
  OrderedMap<std::string, ItemUseFunc> _itemFunDict;
};

}  // namespace seaside
