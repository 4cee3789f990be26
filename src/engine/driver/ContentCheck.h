#pragma once
#include <functional>
#include <string>

namespace seaside {

// Loads everything that ships with the game by the services that will load it later, and counts what the log
// has to say about it. A room adds its own check in one line, in any .cpp:
//   static const ContentCheck recipesCheck("recipes", [] { Recipes::instance().LoadAll(); });
class ContentCheck {
 public:
  ContentCheck(std::string name, std::function<void()> run);
  ~ContentCheck();
  ContentCheck(const ContentCheck&) = delete;
  ContentCheck& operator=(const ContentCheck&) = delete;

  // From here on every warning and error in the log is a fault, named once. Before the engine is made, since
  // its services read much of the content then.
  static void Begin();
  // The number of faults.
  static int RunAll();

 private:
  std::string _name;
  std::function<void()> _run;
};

}  // namespace seaside
