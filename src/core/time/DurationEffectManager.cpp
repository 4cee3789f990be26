/*
 * Runs the game clock faster until a given span of game time has passed, then calls back.
 * BeginNewWork locks the input and notes the start, Tick compares the clock with it, OnTimeReached
 * restores the speed, and OnFinished releases pause and lock.
 */
#include "core/time/DurationEffectManager.h"

#include "core/Game.h"
#include "core/time/ClockManager.h"
#include "engine/base/Log.h"
#include "engine/time/Time.h"
#include "player/PlayerController.h"

#include <utility>

namespace seaside {

void DurationEffectManager::BeginNewWork(int needSeconds, StateFunc onTimeReached, bool isFast) {
  if (_isInWork) return;
  Hero().AddLockPlayerInput();
  _isInWork = true;
  _isTimeReached = false;
  _onTimeReached = std::move(onTimeReached);
  _need_seconds = needSeconds;
  _start_second_stamp = ClockManager::instance->G_Time().SecondTimeStamp();
  ClockManager::instance->SetRatioRareSecondsPreDay(isFast ? 0.05f : 0.1f);
  // Must come after the ratio, whose setter resets the scale to the clock's own speed.
  Time::instance().SetScale(isFast ? 10 : 5);
}

void DurationEffectManager::Tick() {
  if (!_isInWork) return;
  const int passed = ClockManager::instance->G_Time().SecondTimeStamp() - _start_second_stamp;
  if (passed >= _need_seconds) OnTimeReached();
}

void DurationEffectManager::OnTimeReached() {
  if (!_isInWork || _isTimeReached) return;
  // Set before the callback runs, so a call of OnTimeReached from inside it returns at once.
  _isTimeReached = true;
  ClockManager::instance->SetRatioRareSecondsPreDay(1);
  Time::instance().SetScale(1);
  ClockManager::instance->AddPauseGame();
  // The game goes on even if the callback throws.
  if (const StateFunc call = std::exchange(_onTimeReached, nullptr))
    Guarded(call, [] { return "end of a time skip"; });
  OnFinished();
}

void DurationEffectManager::OnFinished() {
  if (!_isInWork || !_isTimeReached) return;
  ClockManager::instance->RemovePauseGame();
  Hero().RemoveLockPlayerInput();
  _isInWork = false;
}

}  // namespace seaside
