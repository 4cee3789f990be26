#pragma once
#include "ui/widgets/GButton.h"

namespace seaside {

// A tab or list cell that selects itself when it is clicked. Its panel unselects the others.
class TitleToggleCell : public GButton {
 public:
  TitleToggleCell() { SetArrowsChoose(true); }  // false for tabs

  // Runs at every assignment, even if the state stays the same.
  Event<> event_onSelect, event_onUnSelect;

  bool IsSelect() const { return _isSelect; }
  void SetIsSelect(bool select);
  bool IsChosen() const override { return _isSelect; }

  // The panel calls it when it creates the cell, and may call it again when it fills the cell anew.
  virtual void Init();
  virtual void updateSelectStatus();

  void ShowEnter() override;
  void ShowExit() override;
  void Describe(Fields& fields) override;

 protected:
  Ref<Image> img_back;
  Ref<Label> txt_name;

 private:
  Color col_unselect, col_select;           // the colours of the background
  Color col_txt_unselect, col_txt_select;   // the colours of the name
  Ref<Object> _obj_beselect, _obj_onEnter;  // shown while selected, and under the pointer
  bool _isSelect = false;
  bool _use_scale = true;
  float _selected_scale = 1;
  bool _canUnSelect = false;
};

// A tab of the character sheet. It slides out while it is selected.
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
