#pragma once
#include <string_view>

namespace seaside {

class Worker;

// A cut-scene that plays once, when the player is free in a place at a certain hour and friendly enough with
// somebody. The role asks in each frame.
struct StoryShow {
  std::string_view id, scene;
  int firstHour, lastHour;
  int friendly;

  bool IsDue(const Worker& role) const;
  void Begin() const;
};

}  // namespace seaside
