#pragma once
#include "ui/widgets/GButton.h"

namespace seaside {

// A tab or list cell that selects itself when it is clicked. Its panel unselects the others.
class TitleToggleCell : public GButton {
 public:
  // At every assignment, whether the state changed or not.
  Event<> event_onSelect, event_onUnSelect;

  bool IsSelect() const { return _isSelect; }
  void SetIsSelect(bool select);

  // For the panel that makes the cell. It may be called again whenever the panel is filled anew.
  virtual void Init();
  virtual void updateSelectStatus();

  void ShowEnter() override;
  void ShowExit() override;
  void Describe(Fields& fields) override;

 protected:
  Ref<Image> img_back;
  Ref<Label> txt_name;

 private:
  Color col_unselect, col_select;           // of the back
  Color col_txt_unselect, col_txt_select;   // of the name
  Ref<Object> _obj_beselect, _obj_onEnter;  // seen while selected, and under the pointer
  bool _isSelect = false;
  bool _use_scale = true;
  float _selected_scale = 1;
  bool _canUnSelect = false;
};

// A tab of the character sheet: its body slides out while it is selected.
class MainPropertyTitle : public TitleToggleCell {
 public:
  void updateSelectStatus() override;
  void OnFrame() override;
  void Describe(Fields& fields) override;

 private:
  Ref<Object> _body;
  Ref<Label> txt_font;
  float _left_xval = 0, _right_xval = 0;
  Color _col_unselect_back, _col_select_back, _col_unselect_font, _col_select_font;
};

}  // namespace seaside
