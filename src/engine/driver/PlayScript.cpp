/*
 * Turns the text of a script into lines and plays them frame by frame. Reading checks the command
 * names, while the words after a command are checked only when its turn comes. A command acts at
 * once or queues steps, and RunFrame works off the queue before it starts the next line; a step
 * that returns false stays in front and is called again in the next frame. Exceptions from
 * commands and steps become the fault of the current line, and the log listener can set the fault
 * too. A fault ends a script from a file, while live input clears it and goes on.
 */
#include "engine/driver/PlayScript.h"

#include "engine/assets/Scenes.h"
#include "engine/base/Files.h"
#include "engine/base/Log.h"
#include "engine/base/Numbers.h"
#include "engine/base/Text.h"
#include "engine/draw/Camera.h"
#include "engine/draw/Drawable.h"
#include "engine/draw/Screen.h"
#include "engine/driver/Command.h"
#include "engine/driver/Inspector.h"
#include "engine/input/Input.h"
#include "engine/physics/Collider.h"
#include "engine/scene/World.h"
#include "engine/time/Time.h"
#include "engine/ui/Rect.h"
#include "engine/ui/Ui.h"

#include <algorithm>
#include <cstdio>
#include <iostream>

namespace seaside {

namespace {

void Feed(InputEvent::Kind kind, Vec2 position, float amount = 0) {
  Input::instance().Feed({.kind = kind, .position = position, .amount = amount});
}

// Ui knows where a widget is; other objects are projected through the main camera, by the middle
// of a collider, else of a drawable, else by their bare position.
Vec2 OnScreen(const Object& object) {
  if (object.Get<Rect>()) return Ui::instance().ScreenPoint(object);
  const Ref<Camera> camera = Camera::Main();
  if (!camera) throw std::runtime_error("no camera shows the world");
  if (const Ref<Collider> collider = object.GetBelow<Collider>())
    return camera->ToScreen(collider->Bounds().Center());
  if (const Ref<Drawable> drawable = object.GetBelow<Drawable>())
    return camera->ToScreen(drawable->Bounds().Center());
  return camera->ToScreen(object.Position());
}

// Where a player would point to reach the object; throws when something else is in the way.
Vec2 PointAt(const std::string& name) {
  const Ref<Object> object = World::instance().Find(name, Inactive::Skip);
  if (!object)
    throw std::runtime_error("\"" + name + "\" is " +
                             (World::instance().Find(name) ? "not active" : "not there"));
  const Vec2 point = OnScreen(*object);
  const Screen& screen = Screen::instance();
  const Box whole{{0, 0}, {static_cast<float>(screen.Width()), static_cast<float>(screen.Height())}};
  if (!whole.Contains(point)) throw std::runtime_error("\"" + name + "\" is off the screen");
  const std::vector<Ref<Object>> hits = Ui::instance().At(point);
  const bool isWidget = object->Get<Rect>() != nullptr;
  // No hit is fine for an object of the world, but not for a widget. Otherwise the first hit has
  // to lie below the named object, like a picture in a button. For a widget it may also be the
  // other way round: a label counts as reached when the button around it takes the pointer.
  if (hits.empty()) {
    if (isWidget) throw std::runtime_error("\"" + name + "\" does not take the pointer");
  } else if (!hits[0]->IsBelow(*object) && !(isWidget && object->IsBelow(*hits[0]))) {
    throw std::runtime_error("\"" + name + "\" is covered by " + hits[0]->Path());
  }
  return point;
}

}  // namespace

// The words after a command, taken one by one.
class PlayScript::Arguments {
 public:
  explicit Arguments(const Line& line) : _line(line) {}

  bool IsEmpty() const { return _next >= _line.words.size(); }
  const std::string& Word(const char* what) {
    if (IsEmpty()) throw std::runtime_error(std::string("expected ") + what);
    return _line.words[_next++];
  }
  float Number(const char* what) {
    const std::string& word = Word(what);
    float value = 0;
    if (!ParseFloat(word, value))
      throw std::runtime_error(std::string("expected ") + what + ", found \"" + word + "\"");
    return value;
  }
  float Seconds() {
    const std::string_view word = Word("a time like 0.5s");
    float value = 0;
    if (!word.ends_with('s') || !ParseFloat(word.substr(0, word.size() - 1), value))
      throw std::runtime_error("expected a time like 0.5s");
    return value;
  }
  // The name of a widget or object, or pixels from the upper left.
  Vec2 Point() {
    const std::string& word = Word("a name, or x and y");
    float x = 0;
    if (!ParseFloat(word, x)) return PointAt(word);
    // Scripts count y from the top and the engine from the bottom: with a height of 720, "100 20"
    // becomes {100, 700}.
    return {x, static_cast<float>(Screen::instance().Height()) - Number("y")};
  }
  // Of the keyboard, or "Pad3"
  std::function<void(bool isDown)> GetKey() {
    const std::string& word = Word("a key");
    // The name is resolved here, so an unknown key fails the line before anything is fed. The
    // returned function feeds its event only when it is called.
    const Key key = Input::KeyNamed(word);
    int button = 0;
    if (key == Key::None && !(word.starts_with("Pad") && ParseInt(word.substr(3), button)))
      throw std::runtime_error("there is no key \"" + word + "\"");
    using Kind = InputEvent::Kind;
    return [=](bool isDown) {
      if (key != Key::None)
        Input::instance().Feed({.kind = isDown ? Kind::KeyDown : Kind::KeyUp, .key = key});
      else
        Input::instance().Feed({.kind = isDown ? Kind::PadDown : Kind::PadUp, .button = button});
    };
  }
  Condition GetCondition() {
    // Braces evaluate their parts from left to right, which makes the path the first word and the
    // comparison the second.
    Condition condition{Word("a path"), Word("a comparison"), {}, 0.01};
    static constexpr std::string_view kComparisons[] = {"==", "!=", "<", ">", "<=", ">=", "~"};
    if (std::find(std::begin(kComparisons), std::end(kComparisons), condition.comparison) ==
        std::end(kComparisons))
      throw std::runtime_error("\"" + condition.comparison + "\" is no comparison");
    condition.value = Inspector::ValueOf(Word("a value"));
    // The tolerance matters only for "~". By default it is one percent of a number, so "~ 200"
    // allows a difference of 2 and "~ 0" none at all. A further word replaces it by an absolute
    // one: "~ 200 5" allows 5.
    if (condition.value.IsNumber()) condition.tolerance *= std::abs(condition.value.AsDouble());
    if (condition.comparison == "~" && !IsEmpty()) condition.tolerance = Number("a tolerance");
    return condition;
  }
  // The rest of the line as it stands there.
  std::string Rest() {
    // Counts all words as taken, or Start would complain about too many. A line without a blank
    // gives npos, which min turns into the end of the text, so the rest is empty.
    _next = _line.words.size();
    const std::string_view text = _line.text;
    return std::string(Trim(text.substr(std::min(text.find_first_of(" \t"), text.size()))));
  }

 private:
  // Only a reference, and the arguments are gone once the command has run. What a step needs in a
  // later frame has to be copied into the step.
  const Line& _line;
  size_t _next = 1;
};

bool PlayScript::Condition::Holds(std::string& found) const {
  const Json actual = Inspector::Get(path);
  // Set before any comparison, so the caller can name the value when the condition fails. If the
  // path leads nowhere, Get throws and found stays as it was.
  found = Inspector::Readable(actual);
  if (comparison == "~") {
    if (actual.IsText()) {
      const std::string part = value.IsText() ? value.AsText() : value.Write();
      return actual.AsText().find(part) != std::string::npos;
    }
    return std::abs(actual.AsDouble() - value.AsDouble()) <= tolerance;
  }
  // A text that looks like a number was read as one.
  const bool isEqual =
      actual.IsText() && !value.IsText() ? actual.AsText() == value.Write() : actual == value;
  if (comparison == "==") return isEqual;
  if (comparison == "!=") return !isEqual;
  const double a = actual.AsDouble(), b = value.AsDouble();
  if (comparison == "<") return a < b;
  if (comparison == ">") return a > b;
  return comparison == "<=" ? a <= b : a >= b;
}

struct PlayScript::CommandType {
  const char *name, *usage;
  void (*run)(PlayScript& script, Arguments& arguments);
};

const PlayScript::CommandType PlayScript::kCommands[] = {
    {"wait", "wait 2s [until PATH == VALUE]",
     [](PlayScript& script, Arguments& arguments) {
       const float seconds = arguments.Seconds();
       if (arguments.IsEmpty()) return script.ThenSeconds(seconds);
       if (arguments.Word("until") != "until") throw std::runtime_error("expected \"until\"");
       const double end = Time::instance().RealNow() + seconds;
       // The condition is parsed once and tried each frame. It is tried before the clock is
       // compared, so even "wait 0s until" checks it once. An error of the path counts as not
       // fulfilled yet and is told only when the time is up.
       script.Then([condition = arguments.GetCondition(), end] {
         std::string found;
         try {
           if (condition.Holds(found)) return true;
         } catch (const std::exception& error) {  // what the path names may still come
           found = error.what();
         }
         if (Time::instance().RealNow() >= end) throw std::runtime_error("it is still " + found);
         return false;
       });
     }},
    {"frames", "frames 10",
     [](PlayScript& script, Arguments& arguments) {
       script.ThenFrames(static_cast<int>(arguments.Number("a number of frames")));
     }},
    {"tap", "tap NAME | X Y",
     [](PlayScript& script, Arguments& arguments) {
       // The point is found once, when the line starts, so the release comes at the same pixels
       // even if the object has moved.
       const Vec2 point = arguments.Point();
       script.ThenPress(point);
       script.ThenRelease(point);
     }},
    {"press", "press NAME 1s",
     [](PlayScript& script, Arguments& arguments) {
       const Vec2 point = arguments.Point();
       script.ThenPress(point);
       script.ThenSeconds(arguments.Seconds());
       script.ThenRelease(point);
     }},
    {"drag", "drag FROM TO 0.5s",
     [](PlayScript& script, Arguments& arguments) {
       const Vec2 from = arguments.Point(), to = arguments.Point();
       const float seconds = std::max(arguments.Seconds(), Time::kStep);
       script.ThenPress(from);
       // The captured gone lives on between the calls. With 0.5s and frames of 0.1s the pointer
       // goes 0.2 of the way in each, and the clamp keeps a long last frame from overshooting.
       script.Then([from, to, seconds, gone = 0.f]() mutable {
         gone += Time::instance().RealFrame();
         Feed(InputEvent::Kind::PointerMove, Lerp(from, to, Clamp01(gone / seconds)));
         return gone >= seconds;
       });
       // The last move ends its step within the same frame. Without this one the release would be
       // fed before a frame saw the pointer at the target.
       script.ThenFrames(1);
       script.ThenRelease(to);
     }},
    {"wheel", "wheel NAME -3",
     [](PlayScript& script, Arguments& arguments) {
       const Vec2 point = arguments.Point();
       const float amount = arguments.Number("a number of notches");
       script.ThenOnce([=] {
         Feed(InputEvent::Kind::PointerMove, point);
         Feed(InputEvent::Kind::Wheel, point, amount);
       });
     }},
    {"hold", "hold AXIS 1 [3s]",
     [](PlayScript& script, Arguments& arguments) {
       const std::string axis = arguments.Word("an axis");
       const float value = arguments.Number("a value");
       script.ThenOnce([=] { Input::instance().HoldAxis(axis, value); });
       if (arguments.IsEmpty()) return;
       script.ThenSeconds(arguments.Seconds());
       script.ThenOnce([=] { Input::instance().HoldAxis(axis, 0); });
     }},
    {"key", "key Escape",
     [](PlayScript& script, Arguments& arguments) {
       const auto press = arguments.GetKey();
       script.ThenOnce([=] { press(true); });
       script.ThenOnce([=] { press(false); });
     }},
    {"keydown", "keydown LeftShift",
     [](PlayScript& script, Arguments& arguments) {
       script.ThenOnce([press = arguments.GetKey()] { press(true); });
     }},
    {"keyup", "keyup LeftShift",
     [](PlayScript& script, Arguments& arguments) {
       script.ThenOnce([press = arguments.GetKey()] { press(false); });
     }},
    {"stick", "stick left|right X Y [2s]",
     [](PlayScript& script, Arguments& arguments) {
       const int side = arguments.Word("left or right") == "right" ? 1 : 0;
       const float x = arguments.Number("x"), y = arguments.Number("y");
       const auto push = [side](Vec2 way) {
         Input::instance().Feed({.kind = InputEvent::Kind::PadStick, .button = side, .position = way});
       };
       script.ThenOnce([=] { push({x, y}); });
       if (arguments.IsEmpty()) return;
       script.ThenSeconds(arguments.Seconds());
       script.ThenOnce([=] { push({}); });
     }},
    {"finger", "finger 1 NAME | X Y",
     [](PlayScript& script, Arguments& arguments) {
       const int finger = static_cast<int>(arguments.Number("which finger"));
       // The point is looked up when the line starts, not when the step runs. The finger's number
       // travels in the button field, and "lift" has to give the same one.
       script.ThenOnce([finger, point = arguments.Point()] {
         Input::instance().Feed({.kind = InputEvent::Kind::FingerDown, .button = finger, .position = point});
       });
     }},
    {"lift", "lift 1",
     [](PlayScript& script, Arguments& arguments) {
       const int finger = static_cast<int>(arguments.Number("which finger"));
       script.ThenOnce(
           [finger] { Input::instance().Feed({.kind = InputEvent::Kind::FingerUp, .button = finger}); });
     }},
    {"text", "text WORDS",
     [](PlayScript& script, Arguments& arguments) {
       script.ThenOnce([text = arguments.Rest()] {
         Input::instance().Feed({.kind = InputEvent::Kind::Text, .text = text});
       });
     }},
    {"run", "run COMMAND ARGUMENTS",
     [](PlayScript&, Arguments& arguments) {
       const std::string answer = Command::Run(arguments.Rest());
       if (!answer.empty()) std::printf("%s\n", answer.c_str());
     }},
    {"call", "call PATH.OPERATION [ARGUMENT]",
     [](PlayScript&, Arguments& arguments) {
       const std::string& path = arguments.Word("a path");
       Inspector::Call(path, arguments.IsEmpty() ? Json() : Inspector::ValueOf(arguments.Word("")));
     }},
    {"set", "set PATH VALUE",
     [](PlayScript&, Arguments& arguments) {
       const std::string& path = arguments.Word("a path");
       Inspector::Set(path, Inspector::ValueOf(arguments.Word("a value")));
     }},
    {"scene", "scene NAME",
     [](PlayScript& script, Arguments& arguments) {
       const std::string name = arguments.Word("a scene");
       // The check below compares only names, so for a scene that is already open it would hold
       // even if nothing had switched.
       if (Scenes::instance().ActiveName() == name)
         throw std::runtime_error("it is open already; leave it first, for example by start_scene");
       script.ThenOnce([=] { Scenes::instance().Switch(name); });
       script.ThenOnce([=] {  // and a frame in which everything starts
         if (Scenes::instance().ActiveName() != name) throw std::runtime_error("it did not open");
       });
     }},
    {"log", "log TEXT", [](PlayScript&, Arguments& arguments) { Log::Info(arguments.Rest()); }},
    {"show", "show PATH",
     [](PlayScript&, Arguments& arguments) {
       const std::string& path = arguments.Word("a path");
       std::printf("%s: %s\n", path.c_str(), Inspector::Show(path).c_str());
     }},
    {"expect", "expect PATH == VALUE | log TEXT",
     [](PlayScript& script, Arguments& arguments) {
       const Line& line = script._lines[script._next - 1];
       if (line.words.size() > 2 && line.words[1] == "log") {
         arguments.Word("log");
         const std::string& text = arguments.Word("a text");
         for (const std::string& logged : script._logged)
           if (logged.find(text) != logged.npos) return;
         throw std::runtime_error("the log does not say so");
       }
       std::string found;
       if (!arguments.GetCondition().Holds(found)) throw std::runtime_error("it is " + found);
     }},
    {"shot", "shot FILE.png",
     [](PlayScript&, Arguments& arguments) {
       if (!Screen::instance().SavePicture(arguments.Word("a file")))
         throw std::runtime_error("can't be written");
     }},
};

// The other constructor runs first with an empty text, so the name and the log listener are there
// before the file is read. An unreadable file doesn't throw: it leaves a fault, and the first
// RunFrame returns false.
PlayScript::PlayScript(const std::filesystem::path& file) : PlayScript(file.string(), "") {
  std::string text;
  if (file == "-")
    _isLive = true;
  else if (Files::Read(file, text))
    Read(text);
  else
    _fault = _name + ": can't be read";
}

PlayScript::PlayScript(std::string name, std::string_view text) : _name(std::move(name)) {
  _listener = Log::OnEntry().Add(Owner(), [this](const LogEntry& entry) { Hear(entry); });
  Read(text);
}

PlayScript::~PlayScript() { Log::OnEntry().Remove(_listener); }

void PlayScript::Read(std::string_view text) {
  int number = 0;
  for (const std::string_view row : Split(text, '\n')) {
    // Empty rows and comments count too, so the numbers match those of the file. Live input is
    // read one row per call and has number 1 each time.
    Line line{++number, std::string(Trim(row)), {}};
    if (line.text.empty() || line.text[0] == '#') continue;
    try {
      // A comment may also follow a command; a "#" within a word is no comment.
      if (const size_t comment = line.text.find(" # "); comment != line.text.npos) line.text.resize(comment);
      line.words = Command::Words(line.text);
      const auto isNamed = [&](const CommandType& command) { return line.words[0] == command.name; };
      if (std::none_of(std::begin(kCommands), std::end(kCommands), isNamed))
        throw std::runtime_error("there is no such command");
    } catch (const std::exception& error) {
      // Written directly and not through Fail, which names the line at _next - 1; this row never
      // gets into _lines.
      _fault = _name + ":" + std::to_string(number) + ": " + line.text + ": " + error.what();
      return;
    }
    _lines.push_back(std::move(line));
  }
}

bool PlayScript::ReadInput() {
  std::printf("> ");
  std::fflush(stdout);
  std::string line;
  if (!std::getline(std::cin, line)) return false;
  Read(line);
  return true;
}

bool PlayScript::RunFrame() {
  try {
    while (_fault.empty()) {
      if (!_steps.empty()) {
        if (!_steps.front()()) return true;
        _steps.pop_front();
      } else if (_next < _lines.size()) {
        const std::string& command = _lines[_next].words[0];
        const bool isPress = command == "tap" || command == "press" || command == "drag" ||
                             command == "key" || command == "finger";
        if (isPress && Input::instance().IsResting()) return true;  // as a player would
        // _next moves on before the command runs, because Fail and "expect" find the current line
        // at _next - 1.
        Start(_lines[_next++]);
      } else if (!_isLive || !ReadInput()) {
        return false;
      }
    }
  } catch (const std::exception& error) {
    Fail(error.what());
  }
  // Only a fault leads here. Live input prints it and drops the steps that are left of the failed
  // command, or they would run before the next one.
  if (!_isLive) return false;
  std::printf("%s\n", _fault.c_str());
  _fault.clear();
  _steps.clear();
  return true;
}

void PlayScript::Start(const Line& line) {
  for (const CommandType& command : kCommands) {
    if (line.words[0] != command.name) continue;
    Arguments arguments(line);
    command.run(*this, arguments);
    // Only after the command has run is it known which words it took: "tap 10 20 30" leaves the
    // 30. The throw comes before any queued step runs.
    if (!arguments.IsEmpty())
      throw std::runtime_error(std::string("too many words, usage: ") + command.usage);
  }
}

void PlayScript::Fail(const std::string& fault) {
  if (!_fault.empty()) return;
  _fault = _name + ":";
  if (_next > 0) _fault += std::to_string(_lines[_next - 1].number) + ": " + _lines[_next - 1].text + ":";
  _fault += " " + fault;
}

void PlayScript::Hear(const LogEntry& entry) {
  _logged.push_back(entry.message);
  if (entry.level < LogLevel::Error) return;
  // Looks from the current line on for an "expect log" whose text is in the message; expectations
  // of earlier lines don't excuse an error. With _next at 5 it begins at index 4, and max keeps a
  // _next of 0 from wrapping around.
  for (size_t i = std::max<size_t>(_next, 1) - 1; i < _lines.size(); ++i) {
    const auto& words = _lines[i].words;
    const bool isExpectation = words.size() > 2 && words[0] == "expect" && words[1] == "log";
    if (isExpectation && entry.message.find(words[2]) != entry.message.npos) return;
  }
  Fail("the log says: " + entry.message + (entry.trace.empty() ? "" : " (" + entry.trace + ")"));
}

void PlayScript::ThenOnce(std::function<void()> step) {
  // The first call runs the step and returns false; the second, a frame later, only returns true,
  // and the script goes on within that frame.
  Then([step = std::move(step), isDone = false]() mutable {
    if (std::exchange(isDone, true)) return true;
    step();
    return false;  // a frame sees it before the script goes on
  });
}

void PlayScript::ThenFrames(int count) {
  // With a count of 1 the first call returns false and the second true, so exactly one frame
  // passes; 0 or less lets none pass.
  Then([count]() mutable { return count-- <= 0; });
}

void PlayScript::ThenSeconds(double seconds) {
  Then([seconds, end = -1.0]() mutable {
    const double now = Time::instance().RealNow();
    // The end is fixed by the first call and not when the step is queued, so the time of "press
    // NAME 1s" begins after the press. A negative end means that it has not begun.
    if (end < 0) end = now + seconds - 1e-4;  // frames add up to a little less
    return now >= end;
  });
}

void PlayScript::ThenPress(Vec2 point) {
  ThenOnce([point] { Feed(InputEvent::Kind::PointerDown, point); });
}

void PlayScript::ThenRelease(Vec2 point) {
  ThenOnce([point] { Feed(InputEvent::Kind::PointerUp, point); });
}

}  // namespace seaside
