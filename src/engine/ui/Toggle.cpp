/*
 * Gives a button an on or off state and slides its look between the two. A click or a caller
 * changes the state through SetOn; SetOnQuietly starts the slide and switches off the others in
 * the same group, and Show draws each moment of it.
 */
#include "engine/ui/Toggle.h"

#include "engine/scene/Fields.h"
#include "engine/ui/Button.h"
#include "engine/ui/Groups.h"
#include "engine/ui/Label.h"

namespace seaside {

namespace {
REGISTER_COMPONENT(Toggle);
REGISTER_COMPONENT(ToggleGroup);
constexpr float kSlide = 0.15f;  // seconds
}  // namespace

void Toggle::Describe(Fields& fields) {
  fields("isOn", _isOn);
  fields("mark", _mark);
  fields("knob", _knob);
  fields("label", _label);
  fields("offColor", _offColor);
  fields("onColor", _onColor);
}

void Toggle::OnWake() {
  Ref<Button> button = Host().Get<Button>();
  if (!button) button = Host().Add<Button>();
  button->onClick.Add(this, [this] {
    const Ref<ToggleGroup> group = Host().GetAbove<ToggleGroup>();
    // In a group that must keep a choice, a click can't switch off the toggle that is on. SetOn
    // itself has no such limit.
    if (!_isOn || !group || group->AllowsNone()) SetOn(!_isOn);
  });
}

void Toggle::OnEnable() { Show(_isOn ? 1 : 0); }

void Toggle::SetOn(bool on) {
  if (on == _isOn) return;
  // The others in the group raise their events first, and a listener there may end this toggle.
  const Ref<Toggle> self = this;
  SetOnQuietly(on);
  if (self) onChange(on);
}

void Toggle::SetOnQuietly(bool on) {
  if (on == _isOn) return;
  _isOn = on;
  // Starting from the present look avoids a jump if a slide is reversed midway, for example at
  // 0.6.
  const float start = _share, goal = on ? 1 : 0;
  _change.Kill();
  _change = Sequence();
  _change.InRealTime().Play(this, kSlide, nullptr,
                            [=, this](float share) { Show(Lerp(start, goal, share)); });
  const Ref<ToggleGroup> group = on ? Host().GetAbove<ToggleGroup>() : nullptr;
  if (!group) return;
  // Hidden toggles count too, but those of a nested group don't. Switching one off looks for no
  // group, so this goes no deeper.
  for (const Ref<Toggle>& other : group->Host().AllBelow<Toggle>(Inactive::Include))
    if (other && other.Get() != this && other->Host().GetAbove<ToggleGroup>() == group) other->SetOn(false);
}

void Toggle::Show(float share) {
  _share = share;
  if (_mark) {
    // Stays active until the fade has reached 0.
    _mark->SetActive(share > 0);
    AlphaGroup::Of(*_mark)->SetAlpha(share);
  }
  if (Rect* knob = _knob ? Rect::Of(*_knob) : nullptr) {
    knob->SetAnchors({share, 0.5f}, {share, 0.5f});
    knob->SetPivot({share, 0.5f});
  }
  // With equal colours, the label keeps whatever colour it has.
  if (_label && !(_onColor == _offColor)) {
    const auto mix = [share](float off, float on) { return Lerp(off, on, share); };
    _label->SetColor({mix(_offColor.r, _onColor.r), mix(_offColor.g, _onColor.g),
                      mix(_offColor.b, _onColor.b), mix(_offColor.a, _onColor.a)});
  }
}

void ToggleGroup::Describe(Fields& fields) { fields("allowsNone", _allowsNone); }

}  // namespace seaside
