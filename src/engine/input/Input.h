#pragma once
#include "engine/base/Service.h"
#include "engine/base/Vector.h"

#include <cstdint>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

namespace seaside {

// clang-format off
// Physical keys; the numbers are those of the USB keyboard page.
enum class Key : uint16_t {
  None = 0,
  A = 4, B, C, D, E, F, G, H, I, J, K, L, M, N, O, P, Q, R, S, T, U, V, W, X, Y, Z,
  Digit1 = 30, Digit2, Digit3, Digit4, Digit5, Digit6, Digit7, Digit8, Digit9, Digit0,
  Return = 40, Escape, Backspace, Tab, Space,
  F1 = 58, F2, F3, F4, F5, F6, F7, F8, F9, F10, F11, F12,
  Home = 74, PageUp, Delete, End, PageDown, Right, Left, Down, Up,
  KeypadEnter = 88, LeftCtrl = 224, LeftShift, LeftAlt, RightCtrl = 228, RightShift, RightAlt,
};

struct InputEvent {
  enum class Kind { KeyDown, KeyUp, PointerMove, PointerDown, PointerUp, PointerLeft, Wheel, FingerDown, FingerMove,
                    FingerUp, PadDown, PadUp, PadStick, Text, Composing, Printed, FocusLost };
  Kind kind;
  Key key = Key::None;
  int button = 0;      // 0 left, 1 right, 2 middle; pad buttons from 0; which finger; 1 the right stick
  Vec2 position = {};  // pointer or finger: pixels from the lower left corner; stick: -1 to 1 each way
  float amount = 0;    // wheel notches; 1 if a pad clicks
  std::string text = {};
};
// clang-format on

// The state of the devices in this frame. Presses and releases are kept separately for frames and for fixed
// steps: each is reported in exactly one frame and in exactly one fixed step. None is lost: a press and
// release within one frame are reported in that frame and in the next.
class Input : public Service<Input> {
 public:
  Input();
  ~Input();

  bool IsDown(Key key) const;  // was pressed in this frame or step
  bool IsHeld(Key key) const;
  bool IsUp(Key key) const;  // was released in this frame or step
  bool IsButtonDown(int button) const;
  bool IsButtonHeld(int button) const;
  bool IsButtonUp(int button) const;
  // Buttons by the numbers of SDL, 30 and 31 the triggers, and from kStick on the left stick to the left,
  // right, down and up: pushed half-way it is pressed, towards its stronger side only, until it is let go.
  static constexpr int kStick = 32;
  bool IsPadDown(int button) const;
  bool IsPadHeld(int button) const;
  Vec2 RightStick() const;  // -1 to 1 each way
  bool IsAnythingDown() const;
  // Whether what is held counts as pressed again in this frame: a moment after the last press, and then
  // steadily.
  bool IsRepeating(float everySeconds) const;

  Vec2 Pointer() const;  // the mouse or a finger, in pixels from the lower left corner
  // The mouse has left the window, or a pad has hidden it. Pointer() is its last position.
  bool IsPointerAway() const;
  int Touches() const;
  // The first finger is the pointer, until another one touches while it only holds a button or the stick.
  struct Finger {
    int id;
    Vec2 at;
  };
  static constexpr int kMouse = -1;
  int PointingFinger() const;               // or kMouse
  std::vector<Finger> MoreFingers() const;  // except the one that is the pointer
  float Wheel() const;
  const std::string& Typed() const;     // the text that was typed in this frame
  const std::string& Composed() const;  // what an input method is composing, and hasn't typed yet
  std::string TakeComposed();           // ends it; if the input method types it later, that isn't heard
  Key KeyPrinted(char letter) const;    // the key with this letter, from A to Z, on the player's keyboard

  enum class Device { Keys, Pad, Fingers };
  Device InUse() const;  // the last one that was used; the mouse goes with the keys
  // What to press for a named axis, on the pad if it is in use: "E", "Y". Empty if there is nothing.
  std::string KeyFor(std::string_view axis) const;

  // The named axes and buttons in content/settings/input.json: "Horizontal" is from -1 to 1, "Jump" is 0 or
  // 1. They are silent while somebody types: then the keys write a text.
  float Axis(std::string_view name) const;
  bool IsAxisDown(std::string_view name) const;
  // Lets an on-screen stick or a play script control the axis, until it sets 0.
  void HoldAxis(std::string_view name, float value);
  bool IsTyping() const;  // the keys pressed in this frame belong to a text field

  // Call it when something has opened, closed or ended. For a moment, a press isn't meant for what comes
  // next: the keys of the axes that rest are not heard, and widgets and the world ignore the pointer. Without
  // a number of real seconds, that is as long as a double press takes; or, if no press has caused it, as the
  // player takes to notice it.
  void Rest();
  void Rest(float seconds);
  bool IsResting() const;

  // All input comes through this function: from devices, play scripts and tests. FocusLost releases
  // everything, and types what is being composed. A finger that is down already is moved by FingerDown.
  void Feed(const InputEvent& event);
  static Key KeyNamed(std::string_view name);  // "Escape", "A", "1"

  // For the engine.
  void SetTyping(bool isTyping);
  void SetKeepsPointer(bool keeps);  // whether another finger that touches doesn't become the pointer
  void EndStep();
  void EndFrame();

 private:
  struct State;
  std::unique_ptr<State> _state;
};

std::vector<const char*> NamesOf(Input::Device);

}  // namespace seaside
