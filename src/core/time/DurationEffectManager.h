#pragma once
#include <functional>

namespace seaside {

using StateFunc = std::function<void()>;

// The time skip for activities that take long. The game runs fast, with the player's input locked, until the
// time has passed.
class DurationEffectManager {
 public:
  // Ignored during another skip. `onTimeReached` runs while the clock is paused and the input still locked.
  void BeginNewWork(int needSeconds, StateFunc onTimeReached, bool isFast = false);
  // Called once a frame, after the clock.
  void Tick();
  void OnTimeReached();  // ends the present skip at once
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
