#include "engine/base/Numbers.h"

#include <algorithm>
#include <limits>

namespace seaside {

int Truncate(double value) {
  if (std::isnan(value)) return 0;
  constexpr double kLeast = std::numeric_limits<int>::min(), kMost = std::numeric_limits<int>::max();
  return static_cast<int>(std::clamp(value, kLeast, kMost));
}

int RoundHalfEven(double value) { return Truncate(std::nearbyint(value)); }

double RoundHalfEven(double value, int decimals) {
  if (std::abs(value) >= 1e16) return value;  // has no decimals, and times the scale might be too much
  const double scale = std::pow(10.0, decimals);
  return std::nearbyint(value * scale) / scale;
}

float SmoothDamp(float value, float goal, float& speed, float seconds, float frameTime) {
  if (frameTime <= 0) return value;
  // The exact motion of a critically damped spring over this frame, so any frame time is stable.
  const float omega = 2 / std::max(seconds, 0.0001f);
  const float fade = std::exp(-omega * frameTime);
  const float offset = value - goal;
  const float push = (speed + omega * offset) * frameTime;
  speed = (speed - omega * push) * fade;
  return goal + (offset + push) * fade;
}

}  // namespace seaside
