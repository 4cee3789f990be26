#include "engine/time/Time.h"

#include <algorithm>
#include <cmath>

namespace seaside {

namespace {
constexpr float kLongestFrame = 0.1f;  // after a long frame the game doesn't jump ahead
constexpr int kMostSteps = 10;
// A sum of frames that falls short of a step by this much is that step.
constexpr double kStepRounding = 1e-6;
}  // namespace

void Time::SetScale(float scale) {
  if (std::isfinite(scale)) _scale = std::max(scale, 0.f);
}

int Time::BeginFrame(float realSeconds) {
  ++_frameCount;
  _realFrame = std::isfinite(realSeconds) ? std::clamp(realSeconds, 0.f, kLongestFrame) : 0;
  _frame = _realFrame * _scale;
  _realNow += _realFrame;
  _frameNow += _frame;
  _now = _frameNow;
  _owed += _frame;
  int steps = static_cast<int>((_owed + kStepRounding) / kStep);
  _owed -= steps * static_cast<double>(kStep);
  steps = std::min(steps, kMostSteps);  // the rest is dropped
  _stepNow = _frameNow - _owed - steps * static_cast<double>(kStep);
  return steps;
}

void Time::BeginStep() {
  _isInStep = true;
  _stepNow += kStep;
  _now = _stepNow;
}

void Time::EndStep() {
  _isInStep = false;
  _now = _frameNow;
}

}  // namespace seaside
