#pragma once
#include <functional>

namespace seaside {

using StateFunc = std::function<void()>;

// The time skip: something takes game time, so the world runs fast with the player's input locked until it
// has passed.
class DurationEffectManager {
 public:
  // Ignored while a skip runs. `onTimeReached` runs with the clock paused and the input still locked.
  void BeginNewWork(int needSeconds, StateFunc onTimeReached, bool isFast = false);
  // Once a frame, after the clock.
  void Tick();
  void OnTimeReached();  // ends the running skip at once
  void OnFinished();

  bool IsInWork() const { return _isInWork; }
  void SetIsInWork(bool value) { _isInWork = value; }

 private:
  bool _isInWork = false;
  bool _isTimeReached = false;
  StateFunc _onTimeReached;
  int _need_seconds = 0;
  int _start_second_stamp = 0;
};

}  // namespace seaside
