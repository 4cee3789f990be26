#pragma once
#include <functional>
#include <string>

namespace seaside {

// Loads all content of the game with the services that will use it, and counts the faults in the log. Any
// .cpp can add a check in one line:
//   static const ContentCheck recipesCheck("recipes", [] { Recipes::instance().LoadAll(); });
class ContentCheck {
 public:
  ContentCheck(std::string name, std::function<void()> run);
  ~ContentCheck();
  ContentCheck(const ContentCheck&) = delete;
  ContentCheck& operator=(const ContentCheck&) = delete;

  // From here on each warning and error in the log counts as a fault and is printed once. Create it before
  // the engine, because its services read much of the content then.
  static void Begin();
  // The number of faults.
  static int RunAll();

 private:
  std::string _name;
  std::function<void()> _run;
};

}  // namespace seaside
