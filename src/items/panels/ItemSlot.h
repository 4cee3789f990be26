#pragma once
#include "items/panels/BegItemCell.h"

namespace seaside {

// A single slot of a workbench or a furnace. It shows a hint while it is empty.
class ItemSlot : public BegItemCell {
 public:
  ItemSlot() { _useDirectBegItem = true; }

  void SetItem(std::shared_ptr<BegItem> item) {
    _directBegItem = std::move(item);
    UpdateUI();
  }
  bool IsEmpty() const override { return false; }  // a press on an empty one puts something there
  bool Undoes() const override { return OwnBegItem() != nullptr; }
};

}  // namespace seaside
