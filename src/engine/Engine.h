#pragma once
#include "engine/draw/Screen.h"

#include <functional>
#include <memory>
#include <optional>

namespace seaside {

// All services, in their order of life, and the frame that drives them.
class Engine {
 public:
  struct Options {
    Screen::Options screen;
    std::optional<uint64_t> seed;
  };
  explicit Engine(const Options& options);
  ~Engine();

  // One frame that took `seconds` of real time:
  //   devices; fixed steps (component steps, simulation, contact events); frame hooks; late hooks; sequences,
  //   finished loads; drawing; end-of-frame work.
  // False once the player closed the window or the game asked to quit.
  bool RunFrame(float seconds);
  // Frames by the clock, at most 60 a second, until the end or until `before` answers false. With `seconds`
  // each frame takes exactly so long, and the next one follows at once.
  void Run(const std::function<bool()>& before, float seconds = 0);
  static void Quit();

 private:
  struct Services;
  std::unique_ptr<Services> _services;
};

}  // namespace seaside
