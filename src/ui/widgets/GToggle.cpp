/*
 * Lets a group keep one of its toggles selected. A click reaches SelectToggle, which unselects the
 * toggles, records the new one and selects it through `beSelect`, where the events, the marker and
 * the offset are handled. The group's Init has to run before clicks have an effect, and again when
 * the set of toggles changes.
 */
#include "ui/widgets/GToggle.h"

#include "engine/scene/Fields.h"
#include "engine/ui/Rect.h"

#include <algorithm>

namespace seaside {

REGISTER_COMPONENT(GToggle);
REGISTER_COMPONENT(CoinToggle);
REGISTER_COMPONENT(GToggleGroup);

void GToggle::Describe(Fields& fields) {
  GButton::Describe(fields);
  FIELDS(_canbeSelect, _obj_beselected, _useSelectOffset, _selectOffset);
  fields.Read("IsSelect", [this] { return _isSelect; });
}

void GToggle::SetIsSelect(bool select) {
  if (select == _isSelect) return;
  _isSelect = select;
  OnSelectChanged();
}

void GToggle::Init() {
  beConfirmed.Clear();
  beSelectEvent.Clear();
  beUnSelectEvent.Clear();
}

void GToggle::beSelect(bool select) {
  // The state changes before the event, so listeners already read the new value from IsSelect.
  SetIsSelect(select);
  (select ? beSelectEvent : beUnSelectEvent)();
  SetShown(_obj_beselected, select);
  Rect* rect = _useSelectOffset ? Rect::Of(Host()) : nullptr;
  if (!rect) return;
  // The exchange returns the old flag, so the position is read at the first call only. Each later
  // move starts from that value and offsets don't add up: from x = 40, an offset of -8 gives 32
  // when selected and 40 again afterwards.
  if (!std::exchange(_cachedOriginalPos, true)) _originalAnchoredPosition = rect->AnchoredPosition();
  rect->SetAnchoredPosition(_originalAnchoredPosition + (select ? _selectOffset : Vec2()));
}

void CoinToggle::Init() {
  const auto show = [this](bool isSelected) {
    return [this, isSelected] {
      if (!obj_show || !obj_hide) return;
      obj_show->SetActive(isSelected);
      obj_hide->SetActive(!isSelected);
    };
  };
  beSelectEvent.Set(this, show(true));
  beUnSelectEvent.Set(this, show(false));
}

void CoinToggle::Describe(Fields& fields) {
  GToggle::Describe(fields);
  FIELDS(obj_show, obj_hide);
}

void GToggleGroup::Describe(Fields& fields) {
  FIELDS(inUse_editor, _enableReverseSelect);
  fields.Read("ThisToggle", [this] { return _thisToggle; });
}

void GToggleGroup::Init() {
  _toggles = Host().AllBelow<GToggle>();
  _thisToggle = nullptr;
  for (const Ref<GToggle>& toggle : _toggles) {
    toggle->Init();
    // `beSelect` comes after the toggle's own Init, so a CoinToggle has its listeners by now and
    // shows the right object from the start. Listeners that a panel adds to the select events
    // belong after the group's Init, which removes or replaces earlier ones.
    toggle->beSelect(false);
  }
  for (const Ref<GToggle>& toggle : _toggles) {
    toggle->onClick.Set(this, [this, toggle] { SelectToggle(toggle); });
  }
}

void GToggleGroup::SelectToggle(Ref<GToggle> toggle) {
  const auto place = std::find(_toggles.begin(), _toggles.end(), toggle);
  if (toggle && place != _toggles.end()) SelectToggle(static_cast<int>(place - _toggles.begin()));
}

void GToggleGroup::SelectToggle(int index) {
  // Both switches must be on: `inUse_editor` comes from the fields, `inUse` from SetUse.
  if (!inUse_editor || !inUse || index < 0 || index >= static_cast<int>(_toggles.size())) return;
  const Ref<GToggle> toggle = _toggles[index];
  if (!toggle || !toggle->CanBeSelect()) return;
  if (toggle == _thisToggle) {
    if (_enableReverseSelect)
      UnselectAll();
    else
      toggle->ConfirmSelect();
    return;
  }
  // Unselects the new toggle as well, so its `beUnSelectEvent` runs just before its
  // `beSelectEvent`. Toggles() returns a copy, so a listener that runs Init again doesn't break
  // the loop.
  for (const Ref<GToggle>& other : Toggles())
    if (other) other->beSelect(false);
  // Set before the event, so that a listener finds the new toggle in ThisToggle.
  _thisToggle = toggle;
  if (toggle) toggle->beSelect(true);
}

void GToggleGroup::SelectFirst() {
  if (_toggles.empty()) return;
  SelectToggle(0);
  if (_toggles[0]) _toggles[0]->UpdateSize();
}

void GToggleGroup::UnselectAll() {
  // The record is emptied first, so listeners of `beUnSelectEvent` see a group without a
  // selection. A second call does nothing.
  if (const Ref<GToggle> toggle = std::exchange(_thisToggle, nullptr)) toggle->beSelect(false);
}

void GToggleGroup::SetUse(bool use) {
  inUse = use;
  if (!use) UnselectAll();
}

}  // namespace seaside
