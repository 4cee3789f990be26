#pragma once
#include <cmath>
#include <cstdint>

namespace seaside {

// Toward zero. What does not fit an int, and "not a number", give the nearest limit and 0.
int Truncate(double value);
// Halves go to the even neighbour: 0.5 is 0, 1.5 is 2.
int RoundHalfEven(double value);
double RoundHalfEven(double value, int decimals);
// 32-bit arithmetic that wraps around instead of overflowing.
inline int32_t Wrap32(int64_t value) { return static_cast<int32_t>(static_cast<uint32_t>(value)); }

inline float Clamp01(float value) { return value > 0 ? (value < 1 ? value : 1) : 0; }
template <class T>
T Lerp(T from, T to, float part) {
  return from + (to - from) * part;
}
// Per-frame easing: moves by the share `step` (frame time x speed) of what is left. Any step is safe.
template <class T>
T Approach(T value, T goal, float step) {
  return Lerp(value, goal, Clamp01(step));
}
// Critically damped: reaches the goal in about `seconds` without passing it; `speed` is kept between calls.
float SmoothDamp(float value, float goal, float& speed, float seconds, float frameTime);

}  // namespace seaside
