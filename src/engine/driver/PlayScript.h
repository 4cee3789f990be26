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

// Plays the game like a person: through the input devices, and by checking the result. Each line has one
// command; docs/testing.md lists them. The script ends at the first line that is wrong or not fulfilled, and
// at an error in the log that no later line expects. The file "-" is the standard input: its commands run as
// they come, time stands still in between, and a fault is printed and ends only its own line.
class PlayScript {
 public:
  explicit PlayScript(const std::filesystem::path& file);
  PlayScript(std::string name, std::string_view text);
  ~PlayScript();

  // Runs the commands that are due before the next frame. Returns false when the script is over.
  bool RunFrame();
  // for example "tests/play/yard.txt:12: ..."; empty if no line failed
  const std::string& Fault() const { return _fault; }

 private:
  struct Line {
    int number;
    std::string text;
    std::vector<std::string> words;
  };
  // Runs a part of a command. Returns false if it continues in the next frame.
  using Step = std::function<bool()>;
  // The text "PATH == VALUE" with the value that was found instead.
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
  bool ReadInput();  // waits for the next line; false at the end
  void Start(const Line& line);
  void Fail(const std::string& fault);
  void Hear(const LogEntry& entry);
  void Then(Step step) { _steps.push_back(std::move(step)); }
  void ThenOnce(std::function<void()> step);
  void ThenFrames(int count);
  void ThenSeconds(double seconds);
  void ThenPress(Vec2 point);  // moves the pointer there and presses it
  void ThenRelease(Vec2 point);

  std::string _name, _fault;
  bool _isLive = false;  // reads the standard input
  std::vector<Line> _lines;
  size_t _next = 0;
  std::deque<Step> _steps;
  std::vector<std::string> _logged;  // all messages of the log so far
  int _listener = 0;
};

}  // namespace seaside
