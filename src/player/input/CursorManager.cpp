/*
 * Draws the game's own cursor and lets a gamepad act as the mouse. In OnLateFrame, SteerByPad
 * turns the right stick and its button into pointer events; then the image follows the pointer,
 * and is hidden for touches, for a pointer that is away and while the pad is used for something
 * else.
 */
#include "player/input/CursorManager.h"

#include "engine/draw/Screen.h"
#include "engine/input/Input.h"
#include "engine/scene/Fields.h"
#include "engine/time/Time.h"
#include "engine/ui/Image.h"
#include "engine/ui/Ui.h"
#include "ui/widgets/KeyCap.h"

#include <algorithm>
#include <utility>

namespace seaside {

REGISTER_COMPONENT(CursorManager);

std::vector<const char*> NamesOf(CursorType) { return {"ARROW", "DIALOG", "HAND"}; }

void CursorManager::OnWake() {
  SingletonManager::OnWake();
  if (instance.Get() != this || !_image) return;
  _image->Host().SetActive(false);  // until it moves
  Screen::instance().ShowCursor(!_useCursor);
  SetTCursorType(CursorType::ARROW);
}

void CursorManager::SetTCursorType(CursorType type) {
  _cursorType = type;
  const auto index = static_cast<size_t>(type);
  if (!_useCursor || !_image || index >= _cursorTex_Arr.size() || index >= _cursorHotSpot_Arr.size()) return;
  const Picture* picture = _cursorTex_Arr[index];
  const Vec2 spot = _cursorHotSpot_Arr[index];
  _image->SetSprite(picture);
  _image->GetRect().SetSize(picture->size);
  // The hot spot is in pixels with y from the top, the pivot a share with y from the bottom: (8,
  // 8) in a picture of 32 by 32 gives (0.25, 0.75).
  _image->GetRect().SetPivot({spot.x / picture->size.x, 1 - spot.y / picture->size.y});
}

// The right stick moves the pointer, so a pad reaches what has no button on it.
void CursorManager::SteerByPad() {
  constexpr float kScreensASecond = 0.9f;
  constexpr int kRightStick = 8;
  Input& input = Input::instance();
  using Kind = InputEvent::Kind;
  const Vec2 screen{static_cast<float>(Screen::instance().Width()),
                    static_cast<float>(Screen::instance().Height())};
  Vec2 at = input.Pointer() == Vec2() ? screen * 0.5f : input.Pointer();
  // The step grows with the square of the push: half a push moves 0.25 * 0.9 = 0.225 screen
  // heights a second, a full one 0.9.
  if (const Vec2 push = input.RightStick(); push != Vec2()) {
    // Small pushes are for aiming.
    at = at + push * (Length(push) * kScreensASecond * screen.y * Time::instance().RealFrame());
    at = {std::clamp(at.x, 0.f, screen.x - 1), std::clamp(at.y, 0.f, screen.y - 1)};
    input.Feed({.kind = Kind::PointerMove, .position = at});
  }
  const bool isPressed = input.IsPadHeld(kRightStick);
  // Just a change of the button goes on, so holding it sends a single press.
  if (std::exchange(_isPadPressed, isPressed) == isPressed) return;
  // While the pointer can't be seen, a click only brings it back.
  const Kind press = input.IsPointerAway() ? Kind::PointerMove : Kind::PointerDown;
  input.Feed({.kind = isPressed ? press : Kind::PointerUp, .position = at, .amount = 1});
}

void CursorManager::OnLateFrame() {
  // This and the next call come before the return, so they also run without a drawn cursor.
  SteerByPad();
  KeyCap::Renew();
  if (!_useCursor || !_image) return;
  const Input& input = Input::instance();
  const bool hasMoved = std::exchange(_at, input.Pointer()) != input.Pointer();
  // A pointer that comes back shows the cursor even if its position is the same as before.
  const bool wasAway = std::exchange(_wasAway, input.IsPointerAway());
  // The stick's button counts as a click; otherwise pressing it would hide the pointer that it
  // clicks with.
  const bool isClick = _isPadPressed || input.IsButtonDown(0);
  const bool usesPad = input.InUse() == Input::Device::Pad && input.IsAnythingDown() && !isClick;
  if (usesPad) Input::instance().Feed({.kind = InputEvent::Kind::PointerLeft});
  if (input.Touches() > 0 || input.IsPointerAway() || usesPad)
    _image->Host().SetActive(false);
  else if (hasMoved || wasAway)
    _image->Host().SetActive(true);
  _image->Host().SetPosition(Ui::instance().FromScreen(_at));
}

void CursorManager::Describe(Fields& fields) {
  FIELDS(_cursorTex_Arr, _cursorHotSpot_Arr, _image, _useCursor);
  fields("TCursorType", _cursorType);
}

}  // namespace seaside
