#pragma once
#include "economy/WheelPrize.h"
#include "ui/PhoneAppPanel.h"

#include <memory>
#include <vector>

namespace seaside {

class Label;
class WheelPrizeCell;

// The town hall's lottery. Each spin costs coupons.
class WheelPanel : public PhoneAppPanel {
 public:
  // Call it before the panel opens. It needs seven prizes, and the fifth must be the blank.
  void SetWheelPrize(const std::vector<std::shared_ptr<WheelPrize>>& allWheelPrizeList, int needcredit);
  void BeginPlay();
  static int DrawCell();

  void Init() override;
  void ShowPanel() override;
  void Cancel() override;
  bool IsCostly() const override { return true; }
  void Describe(Fields& fields) override;

 private:
  void ShowCoupons();
  void SetIsInPlay(bool isInPlay);

  Ref<Label> txt_need_credit, txt_has_credit;
  int _need_credit = 0;
  std::vector<Ref<WheelPrizeCell>> _wheelPrizeCellList;
  std::vector<std::shared_ptr<WheelPrize>> _wheelPrizeList;
  Ref<GButton> btn_arrow;
  Ref<Object> _wheel_back;
  bool _isInPlay = false;
};

}  // namespace seaside
