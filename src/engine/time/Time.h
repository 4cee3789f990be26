#pragma once
#include "engine/base/Service.h"

#include <cstdint>

namespace seaside {

// The engine's clock. ClockManager has the game's calendar.
class Time : public Service<Time> {
 public:
  static constexpr float kStep = 0.02f;  // one fixed step

  // The scaled duration of this frame in seconds; inside a fixed step, the duration of the step.
  float Frame() const { return _isInStep ? kStep : _frame; }
  // The real duration of this frame in seconds.
  float RealFrame() const { return _realFrame; }
  // The seconds since the start, scaled and real. Inside a fixed step, the scaled time is the step's.
  double Now() const { return _now; }
  double RealNow() const { return _realNow; }
  int64_t FrameCount() const { return _frameCount; }
  bool IsInStep() const { return _isInStep; }

  // Multiplies frame time, tweens, animation and the number of fixed steps, not their length.
  float Scale() const { return _scale; }
  void SetScale(float scale);

  // Called by the engine: begins a frame and returns the number of fixed steps. There are at most ten; more
  // are dropped.
  int BeginFrame(float realSeconds);
  void BeginStep();
  void EndStep();

 private:
  float _frame = 0, _realFrame = 0, _scale = 1;
  double _now = 0, _realNow = 0, _frameNow = 0, _stepNow = 0;
  double _owed = 0;  // the scaled time that the fixed steps haven't covered yet
  int64_t _frameCount = 0;
  bool _isInStep = false;
};

}  // namespace seaside
