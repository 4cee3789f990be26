#pragma once
#include "engine/scene/Component.h"

#include <memory>

namespace seaside {

class BegItem;
class BegItemCell;
class GButton;
class Label;

// A stack that the player can offer at the stall.
class StallSaleCell : public Component {
 public:
  Ref<GButton> _btn_downStall, _btn_upStall;  // they take the stack off the stall, and put it on
  Ref<BegItemCell> _begItemCell;

  void Init();
  std::shared_ptr<BegItem> TBegItem() const { return _begItem; }
  void SetTBegItem(std::shared_ptr<BegItem> item);

  void Describe(Fields& fields) override;

 private:
  std::shared_ptr<BegItem> _begItem;
  Ref<Object> _obj_saleOut;
  Ref<Label> _txt_price, _txt_notSale;
  bool _isInit = false;
};

}  // namespace seaside
