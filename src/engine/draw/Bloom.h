#pragma once
#include "engine/base/Vector.h"

#include <climits>
#include <cmath>

namespace seaside {

// How what shines by itself glows: what is brighter than its surroundings, and than white things in this
// light.
struct Bloom {
  float threshold = 1;    // from 0 to 1
  float intensity = 0;    // none without
  float softKnee = 0.5f;  // the more, the earlier the glow begins
  Color light = {};       // that shines on everything
  int below = INT_MAX;    // things with this sorting order or a higher one stay clear
  bool operator==(const Bloom&) const = default;

  // A part of a colour, from 0 to 1, gives off the square of (part - kAround * that of its surroundings -
  // that of Start()) * Gain(). So nothing glows in even light, however bright.
  static constexpr float kAround = 11.f / 16;
  Color Start() const {
    const float share = threshold * (0.75f - 0.1f * softKnee);
    return Color{share, share, share} * light;
  }
  float Gain() const { return std::sqrt(intensity / 2); }
};

}  // namespace seaside
