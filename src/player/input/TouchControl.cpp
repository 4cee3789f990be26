/*
 * Turns finger presses into a button's events and a stick's two axes. Press and Release share one
 * pressed flag, so a repeated call of either does nothing and onDown and onUp alternate. The
 * button and the stick listen to these events, and the stick also takes its positions through
 * Follow.
 */
#include "player/input/TouchControl.h"

#include "engine/scene/Fields.h"
#include "engine/scene/Object.h"

#include <utility>

namespace seaside {

namespace {
REGISTER_COMPONENT(PhoneTouchBtn);
REGISTER_COMPONENT(PhoneJoystick);
constexpr float kStill = 0.15f;  // of the joystick's radius; a smaller way counts as 0
}  // namespace

void TouchControl::Press(Vec2 at) {
  if (std::exchange(_isPressed, true)) return;
  onDown();
  Follow(at);
}

void TouchControl::Release() {
  if (std::exchange(_isPressed, false)) onUp();
}

void PhoneTouchBtn::Init() {
  const auto show = [this](bool isPressed) {
    _obj_rim->SetActive(isPressed);
    Host().SetLocalScale(isPressed ? Vec2{0.93f, 0.93f} : Vec2{1, 1});
  };
  show(false);
  onDown.Set(this, [show] { show(true); });
  onUp.Set(this, [show] { show(false); });
}

void PhoneTouchBtn::Describe(Fields& fields) {
  FIELDS(_obj_rim);
  fields.Read("IsPressed", [this] { return IsPressed(); });
}

void PhoneJoystick::Init() {
  onUp.Set(this, [this] {
    _value = {};
    _knob->SetLocalPosition({});
  });
}

void PhoneJoystick::Follow(Vec2 at) {
  Vec2 way = Host().ToLocal(at) * (1 / _reach);
  // A way longer than 1 is cut to length 1 in the same direction: {3, 4} becomes {0.6, 0.8}, which
  // keeps the knob within _reach.
  if (const float length = Length(way); length > 1) way = way * (1 / length);
  _knob->SetLocalPosition(Vec3(way * _reach));
  // The knob has moved already, so a push of 0.1 is seen but reads as 0.
  _value = Length(way) < kStill ? Vec2() : way;
}

void PhoneJoystick::Describe(Fields& fields) {
  FIELDS(_knob, _reach);
  fields.Read("Horizontal", [this] { return _value.x; });
  fields.Read("Vertical", [this] { return _value.y; });
}

}  // namespace seaside
