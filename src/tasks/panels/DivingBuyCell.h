/*
 * Ties an item id and a count to the button that shows them. The offer is shared with whoever set
 * it, and is null until SetDivingItem() is given one.
 */
#pragma once
#include "ui/widgets/GButton.h"

#include <memory>
#include <string>

namespace seaside {

struct DivingBuyItemInfo {
  std::string itemid;
  int count = 0;
};

// An offer of the diving shop.
class DivingBuyCell : public GButton {
 public:
  void Init();
  std::shared_ptr<DivingBuyItemInfo> DivingItem() const { return _divingItem; }
  void SetDivingItem(std::shared_ptr<DivingBuyItemInfo> item);
  void Describe(Fields& fields) override;

 private:
  Ref<Label> txt_number;
  Ref<Image> img_item;
  std::shared_ptr<DivingBuyItemInfo> _divingItem;
};

}  // namespace seaside
