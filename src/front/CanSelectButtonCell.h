#pragma once
#include "engine/base/Vector.h"
#include "ui/widgets/GButton.h"

namespace seaside {

// A cell with different looks while it is selected and while the pointer is over it.
class CanSelectButtonCell : public GButton {
 public:
  virtual void updateSelectStatus();
  virtual void Init();

  bool IsSelect() const { return _isSelect; }
  void SetIsSelect(bool isSelect);
  bool IsChosen() const override { return _isSelect; }

  void Describe(Fields& fields) override;

 private:
  Ref<Image> img_back;  // every part is optional
  Ref<Label> txt_name;
  Color col_unselect, col_select, col_txt_unselect, col_txt_select;
  Ref<Object> _obj_beselect, _obj_onEnter;
  bool _isSelect = false;
};

}  // namespace seaside
