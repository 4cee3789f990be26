#pragma once
#include "engine/scene/Component.h"

#include <memory>

namespace seaside {

class BegItem;
class BegItemCell;
class GButton;
class Label;

// A stack that the player may sell from the stall.
class StallSaleCell : public Component {
 public:
  Ref<GButton> _btn_downStall, _btn_upStall;  // takes it off the stall, and puts it there

  void Init();
  std::shared_ptr<BegItem> TBegItem() const { return _begItem; }
  void SetTBegItem(std::shared_ptr<BegItem> item);

  void Describe(Fields& fields) override;

 private:
  std::shared_ptr<BegItem> _begItem;
  Ref<Object> _obj_saleOut;
  Ref<BegItemCell> _begItemCell;
  Ref<Label> _txt_price, _txt_notSale;
  bool _isInit = false;
};

}  // namespace seaside
