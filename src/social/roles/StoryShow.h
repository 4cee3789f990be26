#pragma once
#include <limits>
#include <span>
#include <string_view>

namespace seaside {

class Worker;

// A cut-scene that plays once, when the player is free in a place at a certain hour and, if it asks for that,
// friendly enough with somebody. The role asks in each frame.
struct StoryShow {
  std::string_view id, scene;
  int firstHour, lastHour;
  int friendly = std::numeric_limits<int>::min();

  // Of the chapters of one story, returns the first that hasn't been played, or none while it isn't due.
  static const StoryShow* NextOf(std::span<const StoryShow> chapters, const Worker& role);

  bool IsDue(const Worker& role) const;  // and the player is free for a surprise
  bool IsItsTime(const Worker& role) const;
  void Begin() const;

 private:
  bool WasPlayed() const;
};

}  // namespace seaside
