#pragma once
#include <climits>
#include <cmath>

namespace seaside {

// How what is brighter than its surroundings glows.
struct Bloom {
  float threshold = 1;    // from 0 to 1
  float intensity = 0;    // none without
  float softKnee = 0.5f;  // the more, the earlier the glow begins
  int below = INT_MAX;    // things with this sorting order or a higher one stay clear
  bool operator==(const Bloom&) const = default;

  // A part of a colour, from 0 to 1, gives off the square of (part - kAround * that of its surroundings -
  // Start()) * Gain(). So nothing glows in even light, however bright.
  static constexpr float kAround = 11.f / 16;
  float Start() const { return threshold * (0.5f - 0.2f * softKnee); }
  float Gain() const { return std::sqrt(intensity / 2); }
};

}  // namespace seaside
