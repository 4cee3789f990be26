#pragma once
#include "ui/PhoneAppPanel.h"

#include <memory>
#include <vector>

namespace seaside {

class CommonBuyItem;
class GText;
class Label;

// Buys from a list of offers.
class CommonItemBuyPanel : public PhoneAppPanel {
 public:
  std::vector<std::shared_ptr<CommonBuyItem>> _allItemList;
  Ref<Label> txt_storeName;
  Ref<GButton> _btn_getmore;
  Ref<GText> _txt_getmore;

  void Describe(Fields& fields) override;
};

}  // namespace seaside
