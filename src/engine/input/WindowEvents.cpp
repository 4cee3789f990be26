#include "engine/input/WindowEvents.h"

#include "engine/input/Input.h"

#include <SDL2/SDL.h>

#include <algorithm>
#include <utility>

namespace seaside {

namespace {

using Kind = InputEvent::Kind;

void Feed(const InputEvent& event) { Input::instance().Feed(event); }

}  // namespace

WindowEvents::WindowEvents(SDL_Window* window) : _window(window) { HearLayout(); }

WindowEvents::~WindowEvents() {
  for (SDL_GameController* pad : _pads) SDL_GameControllerClose(pad);
}

void WindowEvents::Hear(const SDL_Event& event, Vec2 screen) {
  switch (event.type) {
    case SDL_KEYDOWN:
    case SDL_KEYUP:
      return HearKey(event.key);
    case SDL_TEXTINPUT:
      return _written.push_back({.kind = Kind::Text, .text = event.text.text});
    case SDL_TEXTEDITING:
      return _written.push_back({.kind = Kind::Composing, .text = event.edit.text});
    case SDL_TEXTEDITING_EXT:  // the same for long words
      _written.push_back({.kind = Kind::Composing, .text = event.editExt.text});
      return SDL_free(event.editExt.text);
    case SDL_KEYMAPCHANGED:
      return HearLayout();
    case SDL_MOUSEMOTION:
      if (event.motion.which == SDL_TOUCH_MOUSEID) return;  // a finger, which comes as such, too
      return Feed({.kind = Kind::PointerMove, .position = ToPixel(event.motion.x, event.motion.y, screen)});
    case SDL_MOUSEBUTTONDOWN:
    case SDL_MOUSEBUTTONUP:
      return HearMouse(event.button, screen);
    case SDL_MOUSEWHEEL:
      return Feed({.kind = Kind::Wheel, .amount = event.wheel.preciseY});
    case SDL_FINGERDOWN:
    case SDL_FINGERMOTION:
    case SDL_FINGERUP:
      return HearFinger(event.tfinger, screen);
    case SDL_CONTROLLERBUTTONDOWN:
      return Feed({.kind = Kind::PadDown, .button = event.cbutton.button});
    case SDL_CONTROLLERBUTTONUP:
      return Feed({.kind = Kind::PadUp, .button = event.cbutton.button});
    case SDL_CONTROLLERAXISMOTION:
      HearStick(event.caxis);
      return HearTrigger(event.caxis);
    case SDL_CONTROLLERDEVICEADDED:
      return AddPad(event.cdevice.which);
    case SDL_CONTROLLERDEVICEREMOVED:
      return RemovePad(event.cdevice.which);
    case SDL_WINDOWEVENT:
      if (event.window.event == SDL_WINDOWEVENT_LEAVE) Feed({.kind = Kind::PointerLeft});
      if (event.window.event == SDL_WINDOWEVENT_FOCUS_LOST) {
        FeedWritten();
        Feed({.kind = Kind::FocusLost});
      }
      return;
  }
}

void WindowEvents::HearKey(const SDL_KeyboardEvent& event) {
  if (event.repeat != 0) return;
  _written.push_back({.kind = event.type == SDL_KEYDOWN ? Kind::KeyDown : Kind::KeyUp,
                      .key = static_cast<Key>(event.keysym.scancode)});
}

// A key may end the word that an input method is composing, but SDL tells the key first, and what it writes
// itself. So they wait for the end of the frame's events, and words go first.
void WindowEvents::FeedWritten() {
  if (_written.empty()) return;
  std::vector<std::string> composed{Input::instance().Composed()};
  for (const InputEvent& event : _written)
    if (event.kind == Kind::Composing) composed.push_back(event.text);
  const bool isComposing =
      std::ranges::any_of(composed, [](const std::string& text) { return !text.empty(); });
  Kind before = Kind::Text;
  for (InputEvent& event : _written) {
    const bool isAfterKey = std::exchange(before, event.kind) == Kind::KeyDown;
    if (event.kind != Kind::Text || !isComposing) continue;
    // What a key writes comes right after it, but so does a word if the key writes nothing.
    if (isAfterKey && std::ranges::find(composed, event.text) == composed.end()) continue;
    Feed(std::exchange(event, {.kind = Kind::Composing}));  // not all input methods say that it has ended
  }
  const bool isCtrl = SDL_GetModState() & KMOD_CTRL && !(SDL_GetModState() & KMOD_ALT);
  for (const InputEvent& event : std::exchange(_written, {}))
    if (event.kind != Kind::Text || !isCtrl) Feed(event);  // Cyrillic keys write with Ctrl, too
}

// Keyboards without Latin letters have them, too, in the usual places.
void WindowEvents::HearLayout() {
  constexpr SDL_Keycode kLatin = 0x250;
  for (int key = SDL_SCANCODE_A; key <= SDL_SCANCODE_SLASH; ++key) {
    const SDL_Keycode sign = SDL_GetKeyFromScancode(static_cast<SDL_Scancode>(key));
    Feed({.kind = Kind::Printed,
          .key = static_cast<Key>(key),
          .text = sign > ' ' && sign < kLatin ? SDL_GetKeyName(sign) : ""});
  }
}

void WindowEvents::HearMouse(const SDL_MouseButtonEvent& event, Vec2 screen) {
  if (event.which == SDL_TOUCH_MOUSEID) return;
  if (event.button < SDL_BUTTON_LEFT || event.button > SDL_BUTTON_RIGHT) return;
  constexpr int kOrder[] = {0, 2, 1};  // left, middle, right
  Feed({.kind = event.type == SDL_MOUSEBUTTONDOWN ? Kind::PointerDown : Kind::PointerUp,
        .button = kOrder[event.button - SDL_BUTTON_LEFT],
        .position = ToPixel(event.x, event.y, screen)});
}

void WindowEvents::HearFinger(const SDL_TouchFingerEvent& event, Vec2 screen) {
  if (event.touchId == SDL_MOUSE_TOUCHID) return;
  Feed({.kind = event.type == SDL_FINGERDOWN ? Kind::FingerDown
                : event.type == SDL_FINGERUP ? Kind::FingerUp
                                             : Kind::FingerMove,
        .button = static_cast<int>(event.fingerId),
        .position = Vec2{event.x, 1 - event.y} * screen});
}

// A pad reports each axis by itself, but only both say where the stick is. So a report waits for that of the
// other axis, until its own comes again or the frame has no more events.
void WindowEvents::HearStick(const SDL_ControllerAxisEvent& event) {
  if (event.axis > SDL_CONTROLLER_AXIS_RIGHTY) return;
  const int side = event.axis / 2, axis = event.axis % 2;
  if (_sticks[side].isTold[axis]) FeedStick(side);
  const float share = std::max(static_cast<float>(event.value) / 32767, -1.f);
  _sticks[side].at[axis] = axis == 0 ? share : -share;
  _sticks[side].isTold[axis] = true;
}

void WindowEvents::FeedStick(int side) {
  auto& [at, isTold] = _sticks[side];
  if (!isTold[0] && !isTold[1]) return;
  isTold[0] = isTold[1] = false;
  Feed({.kind = Kind::PadStick, .button = side, .position = {at[0], at[1]}});
}

void WindowEvents::EndFrame() {
  FeedWritten();
  FeedStick(0);
  FeedStick(1);
}

// Triggers are buttons to the game: pressed half-way, and let go further out, so that they don't flutter.
void WindowEvents::HearTrigger(const SDL_ControllerAxisEvent& event) {
  constexpr int kNumbers[] = {30, 31};  // beyond the numbers that SDL gives to buttons
  constexpr int kPressed = 16000, kLetGo = 8000;
  if (event.axis != SDL_CONTROLLER_AXIS_TRIGGERLEFT && event.axis != SDL_CONTROLLER_AXIS_TRIGGERRIGHT) return;
  const int side = event.axis == SDL_CONTROLLER_AXIS_TRIGGERRIGHT ? 1 : 0;
  const bool isHeld = event.value > (_isTriggerHeld[side] ? kLetGo : kPressed);
  if (isHeld == std::exchange(_isTriggerHeld[side], isHeld)) return;
  Feed({.kind = isHeld ? Kind::PadDown : Kind::PadUp, .button = kNumbers[side]});
}

void WindowEvents::AddPad(int index) {
  if (SDL_GameController* pad = SDL_GameControllerOpen(index)) _pads.push_back(pad);
}

void WindowEvents::RemovePad(SDL_JoystickID id) {
  SDL_GameController* pad = SDL_GameControllerFromInstanceID(id);
  if (pad && std::erase(_pads, pad)) SDL_GameControllerClose(pad);
}

// A window may count in larger points than the pixels that are drawn.
Vec2 WindowEvents::ToPixel(int x, int y, Vec2 screen) const {
  int width = 1, height = 1;
  SDL_GetWindowSize(_window, &width, &height);
  return {static_cast<float>(x) * screen.x / static_cast<float>(std::max(width, 1)),
          screen.y - static_cast<float>(y) * screen.y / static_cast<float>(std::max(height, 1))};
}

}  // namespace seaside
