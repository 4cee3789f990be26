#pragma once
#include "ui/widgets/GButton.h"

#include <vector>

namespace seaside {

// One seven-segment digit with a button that raises it and one that lowers it.
class PriceNumCell : public GButton {
 public:
  void Init();
  int ThisNum() const { return _thisNum; }
  void SetThisNum(int number);           // uses the last digit: 12 shows 2, and -1 shows 9
  bool OnMove(Vec2 direction) override;  // up and down change the digit
  void Describe(Fields& fields) override;

 private:
  void Step(int way);

  // In this order: top, upper right, upper left, middle, lower right, lower left, bottom
  std::vector<Ref<Image>> _num_img_list;
  int _thisNum = 0;
  Ref<GButton> btn_add, btn_delete;
  Color col_num_show, col_num_hide;
};

}  // namespace seaside
