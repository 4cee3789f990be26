/*
 * Keeps two looks of a button apart: SetIsSelect drives the tint, the text colour and one object,
 * while the pointer events set up in Init drive another.
 */
#include "front/CanSelectButtonCell.h"

#include "engine/scene/Fields.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"

namespace seaside {

void CanSelectButtonCell::Init() {
  SetIsSelect(false);
  if (!_obj_onEnter) return;
  _obj_onEnter->SetActive(false);
  const auto mark = [this](Event<>& event, bool isSeen) {
    event.Set(this, [this, isSeen] { SetShown(_obj_onEnter, isSeen); });
  };
  mark(onEnter, true);
  mark(onExit, false);
  // Without this, a cell disabled under the pointer could come back still highlighted if no exit
  // event had reached it.
  mark(onDisable, false);
}

void CanSelectButtonCell::SetIsSelect(bool isSelect) {
  _isSelect = isSelect;
  updateSelectStatus();
}

void CanSelectButtonCell::updateSelectStatus() {
  if (img_back) img_back->SetTint(_isSelect ? col_select : col_unselect);
  if (txt_name) txt_name->SetColor(_isSelect ? col_txt_select : col_txt_unselect);
  SetShown(_obj_beselect, _isSelect);
}

void CanSelectButtonCell::Describe(Fields& fields) {
  GButton::Describe(fields);
  FIELDS(img_back, txt_name, col_unselect, col_select, col_txt_unselect, col_txt_select, _obj_beselect,
         _obj_onEnter);
  fields.Read("IsSelect", [this] { return _isSelect; });
}

}  // namespace seaside
