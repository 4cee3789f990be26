/*
 * Turns events from devices, scripts and tests into a steady picture of what is pressed, held and
 * released, and answers questions about it by key, button or named axis. Feed translates each
 * event into changes of numbered controls, which go into two queued views, one for frames and one
 * for fixed steps. Readers get the view that fits the moment, and reading it through Now freezes
 * it until EndFrame or EndStep moves it on. Pointer, wheel and text go to the frame view alone.
 * Beside the views, State keeps what the devices are doing right now, which can be ahead of what a
 * view shows.
 */
#include "engine/input/Input.h"

#include "engine/base/Files.h"
#include "engine/base/Json.h"
#include "engine/base/Log.h"
#include "engine/base/Text.h"
#include "engine/time/Time.h"

#include <algorithm>
#include <array>
#include <bitset>
#include <deque>
#include <map>
#include <unordered_map>
#include <utility>

namespace seaside {

namespace {

// Everything that can be pressed is a control with a number: keys, pointer and pad buttons, the stick as it
// is pressed to one of four sides, how far it is pushed to each, and one for each axis that a script or the
// screen holds.
constexpr int kButtons = 256, kMostButtons = 8;
// The ranges follow each other without gaps: keys below 256, pointer buttons from 256, pad buttons
// from 264, stick presses from 296, pushes from 300, held axes from 304 up to 383. Because
// kPresses is kPad + kStick, a pad button number from 32 to 35 leads straight to a stick press.
constexpr int kPad = kButtons + kMostButtons, kMostPad = 32;
constexpr int kPresses = kPad + Input::kStick, kPushes = kPresses + 4;
constexpr int kHeldAxes = kPushes + 4, kControls = 384;
// kLetGo is below kPressed so that a stick resting near the half-way point doesn't flicker between
// pressed and released.
constexpr float kDeadZone = 0.2f, kLetGo = 0.25f, kPressed = 0.5f;
constexpr float kSlip = 0.35f;  // a thumb doesn't push quite straight: a smaller share across counts as none
constexpr size_t kMostWaiting = 256;
// In seconds. What a press causes begins soon after it.
constexpr float kDoublePress = 0.25f, kUnexpected = 0.75f, kEffect = 0.1f;
constexpr float kFirstRepeat = 0.4f;

struct Name {
  const char* name;
  int control;
};
constexpr Name kNames[] = {
    {"Return", 40},
    {"Escape", 41},
    {"Backspace", 42},
    {"Tab", 43},
    {"Space", 44},
    {"Home", 74},
    {"PageUp", 75},
    {"Delete", 76},
    {"End", 77},
    {"PageDown", 78},
    {"Right", 79},
    {"Left", 80},
    {"Down", 81},
    {"Up", 82},
    {"KeypadEnter", 88},
    {"LeftCtrl", 224},
    {"LeftShift", 225},
    {"LeftAlt", 226},
    {"RightCtrl", 228},
    {"RightShift", 229},
    {"RightAlt", 230},
    {"StickLeft", kPushes},
    {"StickRight", kPushes + 1},
    {"StickDown", kPushes + 2},
    {"StickUp", kPushes + 3},
};

// What is printed on it, if that isn't its name.
constexpr const char* kPrinted[][2] = {
    {"Pad0", "A"},     {"Pad1", "B"},          {"Pad2", "X"},       {"Pad3", "Y"},     {"Pad4", "Back"},
    {"Pad6", "Start"}, {"Pad7", "LS"},         {"Pad8", "RS"},      {"Pad9", "LB"},    {"Pad10", "RB"},
    {"Pad11", "↑"},    {"Pad12", "↓"},         {"Pad13", "←"},      {"Pad14", "→"},    {"Pad30", "LT"},
    {"Pad31", "RT"},   {"LeftShift", "Shift"}, {"Return", "Enter"}, {"Escape", "Esc"},
};

// Returns 0 for an unknown name, which is also Key::None, so callers can test for it. "F5" gives
// 58 + 5 - 1 = 62, "Mouse1" gives 257 and "Pad3" gives 267.
int ControlNamed(std::string_view name) {
  if (name.size() == 1 && name[0] >= 'A' && name[0] <= 'Z') return static_cast<int>(Key::A) + name[0] - 'A';
  if (name.size() == 1 && name[0] >= '1' && name[0] <= '9')
    return static_cast<int>(Key::Digit1) + name[0] - '1';
  // Zero stands after nine in Key, as on the keyboard, so it can't be counted from Digit1 like the
  // others.
  if (name == "0") return static_cast<int>(Key::Digit0);
  for (const Name& known : kNames)
    if (name == known.name) return known.control;
  // Answers 0 if the kind, the number or its range doesn't fit. That can't be mistaken for a hit,
  // since the lowest first control passed here is that of F1.
  const auto numbered = [name](std::string_view kind, int first, int least, int most) {
    int number = 0;
    if (!name.starts_with(kind) || !ParseInt(name.substr(kind.size()), number)) return 0;
    return number >= least && number <= most ? first + number - least : 0;
  };
  if (const int key = numbered("F", static_cast<int>(Key::F1), 1, 12)) return key;
  if (const int button = numbered("Mouse", kButtons, 0, kMostButtons - 1)) return button;
  return numbered("Pad", kPad, 0, kMostPad - 1);
}

std::string Printed(const std::string& name) {
  for (const auto& [known, printed] : kPrinted)
    if (name == known) return printed;
  return name;
}

// How far the stick is pushed is no press, and has no edges.
bool IsPush(int control) { return control >= kPushes && control < kHeldAxes; }
// Maps a push to the press of the same side, and leaves other controls as they are: 302, pushed
// down, becomes 298, pressed down.
int PressOf(int control) { return IsPush(control) ? control - kPushes + kPresses : control; }
// Pointer buttons, pushes and held axes are left out, so they neither wait for a key press nor
// make others wait.
bool IsKeyOrPad(int control) { return control < kButtons || (control >= kPad && control < kPushes); }

struct Change {
  enum class What : uint8_t { Control, Pointer, PointerLeft, Touches, Wheel, Text };
  What what;
  int control = 0;  // of the pointer: which finger
  float value = 0;
  Vec2 position = {};
  std::string text = {};
};

// The state of the devices for frames, or for fixed steps. A control changes at most once in each, so a quick
// tap is down in one and up in the next. Later changes wait. So does all that keys do after one was pressed:
// a second press is meant for what the first one leads to, and Ctrl belongs to the letter even if it is let
// go first.
struct View {
  // A value is 0 while the control is let go. down and up hold only the edges since the last Next.
  std::array<float, kControls> values{};
  std::bitset<kControls> down, up;
  int held = 0;  // the number of controls with a value
  Vec2 pointer;
  int pointingFinger = Input::kMouse;
  bool isPointerAway = true;  // until it moves
  int touches = 0;
  float wheel = 0;
  std::string text;
  std::deque<Change> waiting;
  bool isSeen = false;     // somebody has read it, so changes wait for the next frame or step
  bool isPressed = false;  // by a key or a pad

  // A quick tap shows how it works: the press is applied and sets down, the release then finds
  // down set and waits, and the following Next clears down and applies the release. Once the view
  // has been read, changes only queue up, so that all who ask through Now during a frame get the
  // same answer.
  void Add(const Change& change) {
    waiting.push_back(change);
    if (!isSeen) Take();
    // One Next is enough to get back to the limit: with the edges cleared, the first waiting
    // change can always be applied.
    if (waiting.size() > kMostWaiting) Next();  // limits the waiting changes while no time passes
  }

  // The edges must be cleared before Take, since they are what held the waiting changes back. Held
  // values and the pointer stay as they are.
  void Next() {
    down.reset();
    up.reset();
    wheel = 0;
    text.clear();
    isSeen = isPressed = false;
    Take();
  }

  // Stops at the first change that doesn't fit, even if later ones would, so that changes keep
  // their order.
  void Take() {
    while (!waiting.empty() && Apply(waiting.front())) waiting.pop_front();
  }

  // Returns false if the change has to wait. Nothing may have been altered by then, because the
  // same change is tried again later.
  bool Apply(const Change& change) {
    switch (change.what) {
      case Change::What::Control: {
        float& value = values[change.control];
        // Only going from zero to a value or back counts as an edge. A push that grows from 0.3 to
        // 0.7, or a second release, just stores the value and leaves held alone.
        if ((value != 0) != (change.value != 0)) {
          if (down[change.control] || up[change.control]) return false;
          if (IsKeyOrPad(change.control)) {
            // With Ctrl down, C down, Ctrl up, each gets a frame of its own, so Ctrl is still held
            // in the frame that reports C. Releases alone don't set isPressed, and several can
            // share a frame.
            if (isPressed) return false;
            isPressed = change.value != 0;
          }
          if (!IsPush(change.control)) (change.value != 0 ? down : up).set(change.control);
          held += change.value != 0 ? 1 : -1;
        }
        value = change.value;
        return true;
      }
      case Change::What::Pointer:  // a press keeps its position during the frame
        // Looks at all pointer buttons, and at releases, too: whoever handles a click finds the
        // pointer where it happened.
        for (int i = kButtons; i < kPad; ++i)
          if (down[i] || up[i]) return false;
        pointer = change.position;
        pointingFinger = change.control;
        isPointerAway = false;
        return true;
      case Change::What::PointerLeft:
        isPointerAway = true;
        return true;
      case Change::What::Touches:
        touches = static_cast<int>(change.value);
        return true;
      case Change::What::Wheel:
        wheel += change.value;
        return true;
      case Change::What::Text:
        text += change.text;
        return true;
    }
    return true;
  }
};

// What the settings say about one axis: the controls that push it up and those that push it down.
struct AxisKeys {
  std::vector<int> plus, minus;
  std::string key, pad;  // what to press for it
  int held = 0;          // the control that scripts and buttons on the screen hold
};

}  // namespace

struct Input::State {
  View frame, step;
  // Set updates this at once, even for presses that a rest keeps from the views.
  std::bitset<kControls> isDown;  // the present state of the devices
  std::bitset<kControls> rests;   // not heard during a rest
  double restEnd = 0;             // in real time
  // Starts far enough back that a Rest before any press isn't taken for an answer to one.
  double pressedAt = -kEffect;    // the last time; a click counts when the button is released
  std::vector<Finger> fingers;
  int pointing = kMouse;  // the finger that is the pointer, if one is
  bool keepsPointer = false;
  Vec2 rightStick;
  Device inUse = Device::Keys;
  bool isTyping = false;
  std::string composed;  // by an input method
  std::string taken;     // by TakeComposed; the input method may still type it
  std::map<Key, std::string> printed;
  std::unordered_map<std::string, AxisKeys, detail::TextHash, std::equal_to<>> axes;

  // Picks the view for the caller's moment and marks it as seen, so even a mere question makes
  // later changes wait for the next frame or step.
  View& Now() {
    View& view = Time::IsRunning() && Time::instance().IsInStep() ? step : frame;
    view.isSeen = true;
    return view;
  }

  static double Seconds() { return Time::IsRunning() ? Time::instance().RealNow() : 0; }

  // Control 0, an unknown key, is ignored. A press during a rest is noted in isDown but goes no
  // further; its release is still passed on, and has no edge in a view that never got the press.
  // pressedAt moves with new presses and with releases of pointer buttons.
  void Set(int control, float value) {
    if (control <= 0 || control >= kControls) return;
    const bool wasDown = isDown[control], isButton = control >= kButtons && control < kPad;
    isDown.set(control, value != 0);
    if (value != 0 && rests[control] && Seconds() < restEnd) return;
    // A stick that only moves isn't pressed.
    if (value != 0 ? !wasDown && !IsPush(control) : isButton) pressedAt = Seconds();
    const Change change{.what = Change::What::Control, .control = control, .value = value};
    frame.Add(change);
    step.Add(change);
  }

  // Only the frame view gets positions, so questions about the pointer are answered from there
  // even within a fixed step.
  void Point(const Finger& finger) {
    frame.Add({.what = Change::What::Pointer, .control = finger.id, .position = finger.at});
  }

  // A finger that touches becomes the pointer, unless the one before is still needed as such.
  void Touch(const Finger& finger) {
    inUse = Device::Fingers;
    pressedAt = Seconds();
    fingers.push_back(finger);
    // The finger before is released first, and the new one pressed after it. As the release holds
    // back the new position, the views report the release at the old place and the press in a
    // later frame at the new one.
    if (pointing != kMouse && !keepsPointer) LiftPointer();
    // While the left mouse button is down, a finger is only counted and doesn't take over the
    // pointer.
    if (pointing == kMouse && !isDown[kButtons]) {
      pointing = finger.id;
      // The position has to come before the press, which would otherwise hold it back for a frame.
      Point(finger);
      Set(kButtons, 1);
    }
    CountFingers();
  }

  // Returns false for a finger that isn't down, by which Feed tells a new touch from a repeated
  // one.
  bool Move(const Finger& finger) {
    const auto known = std::ranges::find(fingers, finger.id, &Finger::id);
    if (known == fingers.end()) return false;
    known->at = finger.at;
    if (finger.id == pointing) Point(finger);
    return true;
  }

  // Ignores unknown fingers, such as those that were forgotten when the focus was lost. If the
  // pointing finger goes, none of the others takes its place; the next touch does.
  void Lift(int finger) {
    if (std::erase_if(fingers, [finger](const Finger& each) { return each.id == finger; }) == 0) return;
    pressedAt = Seconds();
    if (finger == pointing) LiftPointer();
    CountFingers();
  }

  void LiftPointer() {
    pointing = kMouse;
    Set(kButtons, 0);
  }

  void CountFingers() {
    frame.Add({.what = Change::What::Touches, .value = static_cast<float>(fingers.size())});
  }

  // An unknown name is added as an axis without keys. So the warning comes once for each name, and
  // HoldAxis works with it all the same.
  AxisKeys& AxisNamed(std::string_view name) {
    const auto found = axes.find(name);
    if (found != axes.end()) return found->second;
    Log::Warning("there is no input axis " + std::string(name));
    return AddAxis(std::string(name));
  }
  AxisKeys& AddAxis(const std::string& name) {
    AxisKeys& axis = axes[name];
    // The new axis is already counted in size, so the first gets 304 and the second 305. The limit
    // keeps the number inside the arrays of a view.
    axis.held = std::min(kHeldAxes + static_cast<int>(axes.size()) - 1, kControls - 1);
    return axis;
  }
};

// The order has to be that of Device.
std::vector<const char*> NamesOf(Input::Device) { return {"Keys", "Pad", "Fingers"}; }

Input::Input() : _state(std::make_unique<State>()) {
  const Files::Path file = Files::Content() / "settings/input.json";
  std::string text;
  if (!Files::Read(file, text)) Log::Error(file.string() + ": can't be read");
  Guarded(
      [&] {
        // An unreadable or empty file gives no axes rather than a second error from parsing.
        const Json axes = text.empty() ? Json::MakeObject() : Json::Parse(text);
        for (const auto& [name, keys] : axes.Members()) {
          AxisKeys& axis = _state->AddAxis(std::string(name));
          const auto read = [&](const char* side, std::vector<int>& controls) {
            for (const Json& key : keys[side].Items()) {
              const int control = ControlNamed(key.AsText());
              if (control == 0) {
                Log::Error(file.string() + ": " + name + ": there is no key " + key.AsText());
                continue;
              }
              controls.push_back(control);
              // The first key or pointer button, and the first pad control, are what KeyFor shows.
              // Pushes are passed over, as they aren't something to press. Since plus is read
              // before minus, its keys are preferred.
              std::string& first = control < kPad ? axis.key : axis.pad;
              if (first.empty() && control < kPushes) first = Printed(key.AsText());
            }
          };
          read("plus", axis.plus);
          read("minus", axis.minus);
          // A control rests if at least one axis that rests has it on its plus side, whichever
          // axis is read last.
          for (const int control : axis.plus)
            _state->rests[control] = _state->rests[control] || keys.Get("rests", false);
        }
      },
      [&] { return file.string(); });
}

Input::~Input() = default;

bool Input::IsDown(Key key) const { return _state->Now().down[static_cast<int>(key)]; }
bool Input::IsHeld(Key key) const { return _state->Now().values[static_cast<int>(key)] != 0; }
bool Input::IsUp(Key key) const { return _state->Now().up[static_cast<int>(key)]; }
bool Input::IsButtonDown(int button) const { return _state->Now().down[kButtons + button]; }
bool Input::IsButtonHeld(int button) const { return _state->Now().values[kButtons + button] != 0; }
bool Input::IsButtonUp(int button) const { return _state->Now().up[kButtons + button]; }
bool Input::IsPadDown(int button) const { return _state->Now().down[kPad + button]; }
bool Input::IsPadHeld(int button) const { return _state->Now().values[kPad + button] != 0; }
Vec2 Input::RightStick() const { return _state->rightStick; }
bool Input::IsAnythingDown() const { return _state->Now().down.any(); }
bool Input::IsRepeating(float everySeconds) const {
  const double since = State::Seconds() - _state->pressedAt - kFirstRepeat;
  return since >= 0 && std::fmod(since, everySeconds) < Time::instance().RealFrame();
}
// Unlike the questions about keys, this and the others that read the frame directly don't mark it
// as seen.
Vec2 Input::Pointer() const { return _state->frame.pointer; }
bool Input::IsPointerAway() const { return _state->frame.isPointerAway; }
int Input::Touches() const { return _state->frame.touches; }
int Input::PointingFinger() const { return _state->frame.pointingFinger; }
// Comes from the present state of the fingers, not from the view, so it can be ahead of Touches.
std::vector<Input::Finger> Input::MoreFingers() const {
  std::vector<Finger> more = _state->fingers;
  std::erase_if(more, [this](const Finger& finger) { return finger.id == _state->pointing; });
  return more;
}
float Input::Wheel() const { return _state->frame.wheel; }
const std::string& Input::Typed() const { return _state->frame.text; }
const std::string& Input::Composed() const { return _state->composed; }
// The word is kept in taken, by which Feed recognizes it and drops it if the input method types it
// after all. Without a word, an earlier one stays remembered.
std::string Input::TakeComposed() {
  std::string word = std::exchange(_state->composed, {});
  if (!word.empty()) _state->taken = word;
  return word;
}
// If the layout doesn't print the letter anywhere, the key with that name in Key is the answer.
Key Input::KeyPrinted(char letter) const {
  const std::string sign(1, letter);
  for (const auto& [key, printed] : _state->printed)
    if (printed == sign) return key;
  return KeyNamed(sign);
}
Input::Device Input::InUse() const { return _state->inUse; }
bool Input::IsTyping() const { return _state->isTyping; }
void Input::SetTyping(bool isTyping) { _state->isTyping = isTyping; }
void Input::SetKeepsPointer(bool keeps) { _state->keepsPointer = keeps; }

std::string Input::KeyFor(std::string_view name) const {
  const AxisKeys& axis = _state->AxisNamed(name);
  // Settings name keys by their place, but players look for the sign: where the key Z is printed
  // with Y, this answers "Y". Without a known sign, the name from the settings is used.
  if (const Key key = KeyNamed(axis.key); InUse() == Device::Keys && key >= Key::A && key <= Key::Z)
    if (const std::string& sign = _state->printed[key]; !sign.empty()) return sign;
  return InUse() == Device::Keys ? axis.key : InUse() == Device::Pad ? axis.pad : "";
}

float Input::Axis(std::string_view name) const {
  const View& view = _state->Now();
  // With nothing held, the axis isn't even looked up, so a wrong name is reported only once
  // something is pressed.
  if (view.held == 0 || IsTyping()) return 0;
  const auto& axis = _state->AxisNamed(name);
  // What a script or the screen holds replaces the keys and isn't added to them.
  if (view.values[axis.held] != 0) return view.values[axis.held];
  const auto most = [&view](const std::vector<int>& controls) {
    float value = 0;
    // Of a push that has ended within the frame, only the press is left.
    for (const int control : controls)
      value = std::max({value, view.values[control], view.down[PressOf(control)] ? kPressed : 0});
    return value;
  };
  // Opposite sides cancel each other: Left and Right together give 0, and a stick at 0.7 against a
  // held key gives 0.3 towards the key.
  return most(axis.plus) - most(axis.minus);
}

// True for a press on either side. A stick counts from the moment its side is pressed, not when it
// begins to move.
bool Input::IsAxisDown(std::string_view name) const {
  if (IsTyping()) return false;
  const auto& axis = _state->AxisNamed(name);
  const View& view = _state->Now();
  const auto isDown = [&view](int control) { return view.down[PressOf(control)]; };
  return isDown(axis.held) || std::any_of(axis.plus.begin(), axis.plus.end(), isDown) ||
         std::any_of(axis.minus.begin(), axis.minus.end(), isDown);
}

// Goes past Set, so a rest doesn't silence it, and it doesn't count as a press for IsRepeating or
// Rest.
void Input::HoldAxis(std::string_view name, float value) {
  State& state = *_state;
  const int control = state.AxisNamed(name).held;
  const Change change{
      .what = Change::What::Control, .control = control, .value = std::clamp(value, -1.f, 1.f)};
  state.frame.Add(change);
  state.step.Add(change);
}

void Input::Rest() {
  // If something opens 0.05 seconds after a press, the player caused it, and 0.25 seconds are
  // enough. If the last press was 2 seconds ago, it comes as a surprise and the rest lasts 0.75.
  const bool isAnswer = State::Seconds() - _state->pressedAt < kEffect;
  Rest(isAnswer ? kDoublePress : kUnexpected);
}
void Input::Rest(float seconds) {
  // A shorter rest never cuts a longer one short.
  _state->restEnd = std::max(_state->restEnd, State::Seconds() + seconds);
  for (View* view : {&_state->frame, &_state->step})
    std::erase_if(view->waiting, [this](const Change& change) {
      // Only presses are dropped. Releases must stay in the queue, or a key that was held before
      // the rest would remain held.
      return change.what == Change::What::Control && change.value != 0 && _state->rests[change.control];
    });
}
bool Input::IsResting() const { return State::Seconds() < _state->restEnd; }

void Input::Feed(const InputEvent& event) {
  using Kind = InputEvent::Kind;
  State& state = *_state;
  const auto move = [&] {
    state.frame.Add({.what = Change::What::Pointer, .control = kMouse, .position = event.position});
  };
  const bool isButton = event.button >= 0 && event.button < kMostButtons;
  // Moving the mouse alone doesn't change the device, nor does a pointer press that a pad makes.
  if (event.kind == Kind::KeyDown || (event.kind == Kind::PointerDown && event.amount == 0))
    state.inUse = Device::Keys;
  if (event.kind == Kind::PadDown || (event.kind == Kind::PadStick && Length(event.position) >= kDeadZone))
    state.inUse = Device::Pad;
  switch (event.kind) {
    case Kind::KeyDown:
    case Kind::KeyUp:
      // By the next key press, the input method has had its chance to type the word; text from
      // here on is new, even if it is the same.
      if (event.kind == Kind::KeyDown) state.taken.clear();
      // Higher numbers would land on pointer buttons and the pad.
      if (const int key = static_cast<int>(event.key); key < kButtons)
        state.Set(key, event.kind == Kind::KeyDown ? 1 : 0);
      return;
    case Kind::PointerMove:
      return move();
    case Kind::PointerDown:
    case Kind::PointerUp:
      // Moves first, so that the press or release is reported at its own position.
      move();
      if (isButton) state.Set(kButtons + event.button, event.kind == Kind::PointerDown ? 1 : 0);
      return;
    case Kind::PointerLeft:
      return state.frame.Add({.what = Change::What::PointerLeft});
    case Kind::Wheel:
      return state.frame.Add({.what = Change::What::Wheel, .value = event.amount});
    case Kind::FingerDown:
      if (!state.Move({event.button, event.position})) state.Touch({event.button, event.position});
      return;
    case Kind::FingerMove:
      return void(state.Move({event.button, event.position}));
    case Kind::FingerUp:
      return state.Lift(event.button);
    case Kind::PadDown:
    case Kind::PadUp:
      if (event.button >= 0 && event.button < kMostPad)
        state.Set(kPad + event.button, event.kind == Kind::PadDown ? 1 : 0);
      return;
    case Kind::PadStick: {
      const Vec2 stick = event.position;
      // The right stick has no controls: it is read as it is now, without edges or waiting.
      if (event.button == 1) return void(state.rightStick = Length(stick) < kDeadZone ? Vec2{} : stick);
      // The share across raises the threshold: with 1 across, 0.3 along is below 0.35 and becomes
      // 0, while 0.4 is kept unchanged. With 0.5 across, the dead zone of 0.2 is the larger limit.
      const auto push = [](float along, float across) {
        return std::abs(along) < std::max(kDeadZone, kSlip * std::abs(across)) ? 0 : along;
      };
      const float x = push(stick.x, stick.y), y = push(stick.y, stick.x);
      // Left, right, down, up, in the order of the controls from kPresses and kPushes.
      const float sides[] = {-x, x, -y, y};
      // The strongest side is pressed from 0.5 on, but a side that is already pressed keeps the
      // press down to 0.25. With right pressed, a stick at 0.4 right and 0.9 up still presses
      // right; once right falls below 0.25, up takes over.
      int pressed = static_cast<int>(std::ranges::max_element(sides) - sides);
      if (sides[pressed] < kPressed) pressed = -1;
      for (int i = 0; i < 4; ++i)
        if (state.isDown[kPresses + i] && sides[i] >= kLetGo) pressed = i;
      for (int i = 0; i < 4; ++i) {
        // The opposite side is negative here and becomes 0, which releases it.
        state.Set(kPushes + i, std::clamp(sides[i], 0.f, 1.f));
        state.Set(kPresses + i, i == pressed ? 1 : 0);
      }
      return;
    }
    case Kind::Text:
      // If "hello" was taken, "hel" is dropped and leaves "lo" to be dropped next. Text that
      // doesn't fit is typed as usual.
      if (state.taken.starts_with(event.text))  // a long word comes in pieces
        return void(state.taken.erase(0, event.text.size()));
      return state.frame.Add({.what = Change::What::Text, .text = event.text});
    case Kind::Composing:
      // A new word has begun, so the taken one is no longer expected. An empty text only ends the
      // composing.
      if (!event.text.empty()) state.taken.clear();
      return void(state.composed = event.text);
    case Kind::Printed:
      return void(state.printed[event.key] = event.text);
    case Kind::FocusLost:
      state.frame.Add({.what = Change::What::Text, .text = TakeComposed()});
      state.fingers.clear();
      state.pointing = kMouse;
      state.rightStick = {};
      // Releases go through Set, so both views report them as ordinary releases, in turn with what
      // is still waiting.
      for (int control = 0; control < kControls; ++control)
        if (state.isDown[control]) state.Set(control, 0);
      return state.CountFingers();
  }
}

// Names of pointer buttons, pad buttons and stick sides give None, just as unknown names do.
Key Input::KeyNamed(std::string_view name) {
  const int control = ControlNamed(name);
  return control < kButtons ? static_cast<Key>(control) : Key::None;
}

// The two views move on separately: a press can be over for the frames while the next fixed step
// has yet to report it.
void Input::EndStep() { _state->step.Next(); }
void Input::EndFrame() { _state->frame.Next(); }

}  // namespace seaside
