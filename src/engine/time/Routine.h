#pragma once
#include "engine/base/Owner.h"

#include <coroutine>
#include <functional>
#include <memory>
#include <utility>
#include <vector>

namespace seaside {

// A function on the main thread that can pause:
//   Routine Greet() { Wave(); co_await Seconds(0.5f); co_await Until([this] { return IsNear(); }); Say("hi");
//   } Routines::Start(this, Greet());
// Arguments are kept by value or die with the caller; a lambda with captures dies too, so use functions.
class Routine {
 public:
  struct promise_type;

  Routine(Routine&& other) noexcept : _handle(std::exchange(other._handle, nullptr)) {}
  ~Routine();

 private:
  friend class Routines;
  explicit Routine(std::coroutine_handle<promise_type> handle) : _handle(handle) {}
  std::coroutine_handle<promise_type> _handle;
};

// The condition for continuing a routine.
struct Pause {
  int frames = 0;
  double seconds = 0;
  bool isEndOfFrame = false;
  std::function<bool()> until = {};
};
inline Pause Frames(int count) { return {.frames = count}; }
inline Pause Seconds(float seconds) { return {.seconds = seconds}; }
inline Pause Until(std::function<bool()> test) { return {.until = std::move(test)}; }  // checked once a frame
inline Pause EndOfFrame() { return {.isEndOfFrame = true}; }                           // after drawing

class Routines {
 public:
  // Starts the routine and runs it up to the first pause. It ends with its owner, or when it throws.
  static void Start(Owner owner, Routine routine);

  // For Sequence, which runs them too.
  static void RunAll();
  static void StopAll();

 private:
  struct Running;
  static std::vector<std::shared_ptr<Running>> all;
};

struct Routine::promise_type {
  Pause pause;

  Routine get_return_object() { return Routine(std::coroutine_handle<promise_type>::from_promise(*this)); }
  std::suspend_always initial_suspend() noexcept { return {}; }
  std::suspend_always final_suspend() noexcept { return {}; }
  void return_void() {}
  void unhandled_exception() { throw; }  // to the barrier around the routine
  std::suspend_always await_transform(Pause&& next) {
    pause = std::move(next);
    return {};
  }
};

inline Routine::~Routine() {
  if (_handle) _handle.destroy();
}

}  // namespace seaside
