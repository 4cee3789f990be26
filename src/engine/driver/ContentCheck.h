#pragma once
#include <functional>
#include <string>

namespace seaside {

// Loads everything that ships with the game by the services that will load it later, and counts what the log
// has to say about it. A room adds its own check in one line, in any .cpp:
//   static const ContentCheck check("recipes", [] { Recipes::instance().LoadAll(); });
class ContentCheck {
 public:
  ContentCheck(std::string name, std::function<void()> run);
  ~ContentCheck();
  ContentCheck(const ContentCheck&) = delete;
  ContentCheck& operator=(const ContentCheck&) = delete;

  // The number of faults; each warning and error is one, and is named once.
  static int RunAll();

 private:
  std::string _name;
  std::function<void()> _run;
};

}  // namespace seaside
