#pragma once
#include "engine/base/Vector.h"
#include "ui/widgets/GButton.h"

namespace seaside {

// A cell that looks different while it is the chosen one, and marks where the pointer is.
class CanSelectButtonCell : public GButton {
 public:
  virtual void updateSelectStatus();
  virtual void Init();

  bool IsSelect() const { return _isSelect; }
  void SetIsSelect(bool isSelect);

  void Describe(Fields& fields) override;

 private:
  Ref<Image> img_back;  // any part may be left out
  Ref<Label> txt_name;
  Color col_unselect, col_select, col_txt_unselect, col_txt_select;
  Ref<Object> _obj_beselect, _obj_onEnter;
  bool _isSelect = false;
};

}  // namespace seaside
