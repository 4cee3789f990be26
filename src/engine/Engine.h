#pragma once
#include "engine/draw/Screen.h"

#include <functional>
#include <memory>
#include <optional>

namespace seaside {

// Creates all services in a fixed order and runs the frames.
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
  // Returns false after the player has closed the window or the game has called Quit.
  bool RunFrame(float seconds);
  // Runs frames in real time, at most 60 a second, until the game ends or `before` returns false. With
  // `seconds`, each frame advances the game by that time and the next frame follows at once.
  void Run(const std::function<bool()>& before, float seconds = 0);
  static void Quit();

 private:
  struct Services;
  std::unique_ptr<Services> _services;
};

}  // namespace seaside
