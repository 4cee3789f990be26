#pragma once
#include "engine/base/Service.h"

#include <cstdint>

namespace seaside {

// The engine's clock. It knows nothing of game days.
class Time : public Service<Time> {
 public:
  static constexpr float kStep = 0.02f;  // one fixed step

  // Seconds of this frame times the scale; inside a fixed step, the step.
  float Frame() const { return _isInStep ? kStep : _frame; }
  // Seconds of this frame, whatever the scale.
  float RealFrame() const { return _realFrame; }
  // Seconds since the start, scaled and real. Inside a fixed step the scaled time is that of the step.
  double Now() const { return _now; }
  double RealNow() const { return _realNow; }
  int64_t FrameCount() const { return _frameCount; }
  bool IsInStep() const { return _isInStep; }

  // Multiplies frame time, tweens, animation and the number of fixed steps, not their length.
  float Scale() const { return _scale; }
  void SetScale(float scale);

  // For the engine: opens a frame and answers how many fixed steps are due: ten at most, more are dropped.
  int BeginFrame(float realSeconds);
  void BeginStep();
  void EndStep();

 private:
  float _frame = 0, _realFrame = 0, _scale = 1;
  double _now = 0, _realNow = 0, _frameNow = 0, _stepNow = 0;
  double _owed = 0;  // scaled time that no step has covered yet
  int64_t _frameCount = 0;
  bool _isInStep = false;
};

}  // namespace seaside
