/*
 * Keeps a number within a range and shows it through a knob, a fill and a label. Pointer and keys
 * go through SetValue, which rounds and limits by way of SetValueQuietly and raises onChange only
 * if the result differs. Show then redraws all parts from the value.
 */
#include "engine/ui/Slider.h"

#include "engine/base/Numbers.h"
#include "engine/base/Text.h"
#include "engine/scene/Fields.h"
#include "engine/ui/Label.h"
#include "engine/ui/Ui.h"

namespace seaside {

namespace {
REGISTER_COMPONENT(Slider);
constexpr float kKeyStep = 0.1f;  // share of the range, when there is no step
}  // namespace

void Slider::Describe(Fields& fields) {
  fields("min", _min);
  fields("max", _max);
  fields("step", _step);
  float value = _value;
  FIELDS(value);
  fields("fill", _fill);
  fields("knob", _knob);
  fields("label", _label);
  fields("format", _format);
  // Comes last, so that the value is limited by the new range and shown with the new parts.
  SetValueQuietly(value);
}

void Slider::OnWake() { Show(); }

void Slider::SetValue(float value) {
  const float before = _value;
  SetValueQuietly(value);
  if (_value != before) onChange(_value);
}

void Slider::SetValueQuietly(float value) {
  // Steps count from _min, and limiting follows because rounding can overshoot: from 0 to 10 in
  // steps of 4, 10 becomes 12, then 10 again.
  if (_step > 0) value = _min + std::round((value - _min) / _step) * _step;
  _value = std::clamp(value, std::min(_min, _max), std::max(_min, _max));
  Show();
}

void Slider::Show() {
  const float share = _max != _min ? (_value - _min) / (_max - _min) : 0;
  Rect* knob = _knob ? Rect::Of(*_knob) : nullptr;
  if (knob) {
    knob->SetAnchors({share, 0.5f}, {share, 0.5f});
    knob->SetPivot({share, 0.5f});  // stays within the track
  }
  if (Rect* fill = _fill ? Rect::Of(*_fill) : nullptr) {
    fill->SetAnchors({0, fill->AnchorMin().y}, {share, fill->AnchorMax().y});
    // On a track of 200 with a knob of 20, a share of 0.25 makes the fill 50 + 15 = 65 wide; the
    // knob spans 45 to 65.
    fill->SetSizeDelta({(knob ? knob->Size().x : 0) * (1 - share), fill->SizeDelta().y});
  }
  if (_label) _label->SetText(Format(_format, {_value}));
}

void Slider::OnPointerDown(const PointerEvent& event) { Follow(event); }
void Slider::OnDrag(const PointerEvent& event) { Follow(event); }

void Slider::Follow(const PointerEvent& event) {
  const Rect* rect = Rect::Of(Host());
  const Rect* knob = _knob ? Rect::Of(*_knob) : nullptr;
  if (!rect || event.button != 0) return;
  // The knob's middle travels the track less one knob width. With 200 and 20, a pointer 55 from
  // the left gives 45 / 180 = 0.25.
  const float margin = knob ? knob->Size().x : 0, room = rect->Size().x - margin;
  const float along =
      Host().ToLocal(Ui::instance().FromScreen(event.position)).x - rect->Local().min.x - margin / 2;
  if (room > 0) SetValue(Lerp(_min, _max, Clamp01(along / room)));
}

bool Slider::OnMove(Vec2 direction) {
  // Returning false lets Ui move the selection up or down instead.
  if (direction.x == 0) return false;
  SetValue(_value + direction.x * (_step > 0 ? _step : (_max - _min) * kKeyStep));
  return true;
}

}  // namespace seaside
