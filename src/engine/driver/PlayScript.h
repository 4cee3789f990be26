#pragma once
#include "engine/base/Json.h"
#include "engine/base/Vector.h"

#include <deque>
#include <filesystem>
#include <functional>
#include <string>
#include <string_view>
#include <vector>

namespace seaside {

struct LogEntry;

// Plays the game as a person would: through the devices, and by looking at what came of it. One command a
// line; docs/testing.md lists them. The first line that is wrong or not fulfilled ends the script, and so
// does an error in the log that no later line expects.
class PlayScript {
 public:
  explicit PlayScript(const std::filesystem::path& file);
  PlayScript(std::string name, std::string_view text);
  ~PlayScript();

  // Does what is due before the next frame. False once the script is over.
  bool RunFrame();
  // "tests/play/yard.txt:12: ..." when a line failed.
  const std::string& Fault() const { return _fault; }

 private:
  struct Line {
    int number;
    std::string text;
    std::vector<std::string> words;
  };
  // Part of a command; false when it goes on in the next frame.
  using Step = std::function<bool()>;
  // "PATH == VALUE", and what was found instead.
  struct Condition {
    std::string path, comparison;
    Json value;
    double tolerance;
    bool Holds(std::string& found) const;
  };
  class Arguments;
  struct CommandType;
  static const CommandType kCommands[];

  void Read(std::string_view text);
  void Start(const Line& line);
  void Fail(const std::string& fault);
  void Hear(const LogEntry& entry);
  void Then(Step step) { _steps.push_back(std::move(step)); }
  void ThenOnce(std::function<void()> step);
  void ThenFrames(int count);
  void ThenSeconds(double seconds);
  void ThenPress(Vec2 point);  // the pointer moves there and goes down
  void ThenRelease(Vec2 point);

  std::string _name, _fault;
  std::vector<Line> _lines;
  size_t _next = 0;
  std::deque<Step> _steps;
  std::vector<std::string> _logged;  // all that the log said so far
  int _listener = 0;
};

}  // namespace seaside
