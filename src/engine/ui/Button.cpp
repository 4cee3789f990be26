/*
 * Turns pointer events into clicks, long presses and a short change of size and shade. The
 * handlers update the flags for over, held and long press, then Show starts a real-time tween from
 * the present look to the one that the flags ask for. SetLook applies it as a factor on the
 * object's scale and tint.
 */
#include "engine/ui/Button.h"

#include "engine/scene/Fields.h"
#include "engine/ui/Groups.h"
#include "engine/ui/Widget.h"

namespace seaside {

namespace {
REGISTER_COMPONENT(Button);
constexpr float kAnswer = 0.12f;  // seconds
constexpr float kFaded = 0.5f;
}  // namespace

void Button::Describe(Fields& fields) {
  bool isUsable = _isUsable;
  FIELDS(isUsable);
  // Goes through SetUsable, because writing the field directly would leave the AlphaGroup's alpha
  // unchanged.
  SetUsable(isUsable);
  fields("isSelectable", _isSelectable);
  fields("pressedSize", _pressedSize);
  fields("selectUp", _above);
  fields("selectDown", _below);
  fields("selectLeft", _left);
  fields("selectRight", _right);
  fields.Call("Click", [this] { onClick(); });
}

void Button::SetUsable(bool usable) {
  if (usable == _isUsable) return;
  _isUsable = usable;
  AlphaGroup::Of(Host())->SetAlpha(usable ? 1 : kFaded);
}

// The vertical axis wins on a diagonal.
Ref<Object> Button::Neighbour(Vec2 direction) const {
  if (direction.y != 0) return direction.y > 0 ? _above : _below;
  return direction.x > 0 ? _right : _left;
}

void Button::OnPointerEnter(const PointerEvent& event) {
  _isOver = true;
  Show();
  onEnter(event);
}

void Button::OnPointerExit(const PointerEvent& event) {
  _isOver = false;
  Show();
  onExit(event);
}

void Button::OnPointerDown(const PointerEvent& event) {
  _isHeld = true;
  _wasLong = false;
  Show();
  onDown(event);
}

void Button::OnPointerHeld(const PointerEvent& event) {
  if (_wasLong || event.seconds < kLongPress || onLongPress.IsEmpty()) return;
  // A press that has moved too far can still become long if it comes back within reach.
  if (event.button != 0 || Length(event.position - event.pressedAt) >= kClickReach) return;
  _wasLong = true;
  onLongPress();
}

void Button::OnPointerUp(const PointerEvent& event) {
  _isHeld = false;
  Show();
  const Ref<Button> self = this;  // a listener may end it
  if (!_wasLong && !event.isTaken && Length(event.position - event.pressedAt) < kClickReach) {
    if (event.button == 0) onClick();
    if (event.button == 1) onRightClick();
  }
  if (self) onUp(event);
}

void Button::Show() {
  // Held wins over hovering. With a pressed size of 0.95, hovering gives 1 + 0.05 / 2 = 1.025.
  const Look goal = _isHeld   ? Look{_pressedSize, 0.88f}
                    : _isOver ? Look{1 + (1 - _pressedSize) / 2, 0.96f}
                              : Look{};
  const Look start = _look;
  _change.Kill();
  // A killed sequence takes no more steps, so a new one is needed.
  _change = Sequence();
  _change.InRealTime().Play(this, kAnswer, nullptr, [this, start, goal](float share) {
    SetLook({Lerp(start.size, goal.size, share), Lerp(start.shade, goal.shade, share)});
  });
}

void Button::SetLook(Look look) {
  // Dividing by the old factor keeps scale changes made by other code. This needs factors other
  // than 0.
  Host().SetLocalScale(Host().LocalScale() * (look.size / _look.size));
  if (const Ref<Widget> widget = Host().Get<Widget>()) {
    const float change = look.shade / _look.shade;
    widget->SetTint(widget->Tint() * Color{change, change, change, 1});
  }
  _look = look;
}

void Button::OnWake() {
  if (!Rect::Of(Host())) Host().Add<Rect>();
}

void Button::OnDisable() {
  _isOver = _isHeld = false;
  // Must come before the reset, or the tween could change the look again.
  _change.Kill();
  SetLook({});
}

}  // namespace seaside
