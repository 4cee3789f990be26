/*
 * Gives a cell its selected look and tells its listeners. Clicks and panels both go through
 * SetIsSelect, which calls the virtual updateSelectStatus, so a derived tab can add its own
 * colours. The tab's sliding is separate: OnFrame moves it towards the place that fits the present
 * state.
 */
#include "ui/widgets/TitleToggleCell.h"

#include "core/Game.h"
#include "core/audio/CommonSoundPlayer.h"
#include "engine/base/Numbers.h"
#include "engine/scene/Fields.h"
#include "engine/time/Time.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"

namespace seaside {

REGISTER_COMPONENT(TitleToggleCell);
REGISTER_COMPONENT(MainPropertyTitle);

void TitleToggleCell::Describe(Fields& fields) {
  GButton::Describe(fields);
  FIELDS(img_back, txt_name, col_unselect, col_select, col_txt_unselect, col_txt_select, _obj_beselect,
         _obj_onEnter, _use_scale, _selected_scale, _canUnSelect);
  fields.Read("IsSelect", [this] { return _isSelect; });
}

void TitleToggleCell::Init() {
  // This raises `event_onUnSelect`, so listeners that are already there hear of it each time the
  // cell is filled anew.
  SetIsSelect(false);
  ShowExit();
  // `Set` replaces the earlier listener; otherwise a second Init would make one click select and
  // unselect.
  onClick.Set(this, [this] {
    // A click on the selected cell never raises `event_onSelect` again: it unselects the cell or
    // does nothing.
    if (_isSelect) {
      if (_canUnSelect) SetIsSelect(false);
      return;
    }
    SetIsSelect(true);
    if (CommonSoundPlayer::instance) PlaySound("click_3");
  });
}

void TitleToggleCell::SetIsSelect(bool select) {
  // The state comes first because updateSelectStatus reads it, and the event last, so that
  // listeners find the cell's look up to date.
  _isSelect = select;
  updateSelectStatus();
  (select ? event_onSelect : event_onUnSelect)();
}

void TitleToggleCell::updateSelectStatus() {
  if (img_back) img_back->SetTint(_isSelect ? col_select : col_unselect);
  if (txt_name) txt_name->SetColor(_isSelect ? col_txt_select : col_txt_unselect);
  SetShown(_obj_beselect, _isSelect);
  const float scale = _isSelect ? _selected_scale : 1;
  if (_use_scale) Host().SetLocalScale({scale, scale});
}

void TitleToggleCell::ShowEnter() {
  GButton::ShowEnter();
  SetShown(_obj_onEnter, true);
}

void TitleToggleCell::ShowExit() {
  GButton::ShowExit();
  SetShown(_obj_onEnter, false);
}

void MainPropertyTitle::Describe(Fields& fields) {
  TitleToggleCell::Describe(fields);
  FIELDS(_body, txt_font, _left_xval, _right_xval, _col_unselect_back, _col_select_back, _col_unselect_font,
         _col_select_font);
}

void MainPropertyTitle::updateSelectStatus() {
  // Must come first: it tints `img_back` with the cell's colours, which the tab's own then
  // replace.
  TitleToggleCell::updateSelectStatus();
  if (img_back) img_back->SetTint(IsSelect() ? _col_select_back : _col_unselect_back);
  if (txt_font) txt_font->SetColor(IsSelect() ? _col_select_font : _col_unselect_font);
}

void MainPropertyTitle::OnFrame() {
  Rect* body = _body ? Rect::Of(*_body) : nullptr;
  if (!body) return;
  const Vec2 at = body->AnchoredPosition();
  const float goal = IsSelect() ? _right_xval : _left_xval;
  // Starts from the present x, so a change of selection halfway turns the tab round without a
  // jump. Once x equals the goal, nothing is written.
  if (at.x != goal) body->SetAnchoredPosition({Approach(at.x, goal, Time::instance().Frame() * 10), at.y});
}

}  // namespace seaside
