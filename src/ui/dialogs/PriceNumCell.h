#pragma once
#include "ui/widgets/GButton.h"

#include <vector>

namespace seaside {

// One digit of seven segments, with a button to raise and one to lower it.
class PriceNumCell : public GButton {
 public:
  void Init();
  int ThisNum() const { return _thisNum; }
  void SetThisNum(int number);           // 12 is 2, -1 is 9
  bool OnMove(Vec2 direction) override;  // up and down turn it
  void Describe(Fields& fields) override;

 private:
  void Step(int way);

  // Top, upper right, upper left, middle, lower right, lower left, bottom
  std::vector<Ref<Image>> _num_img_list;
  int _thisNum = 0;
  Ref<GButton> btn_add, btn_delete;
  Color col_num_show, col_num_hide;
};

}  // namespace seaside
