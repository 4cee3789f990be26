#pragma once
#include <cmath>
#include <cstdint>

namespace seaside {

// Cuts toward zero. Numbers beyond the range of int give the nearest limit, and "not a number" gives 0.
int Truncate(double value);
// Rounds to the nearest integer; halves go to the even one: 0.5 gives 0, 1.5 gives 2.
int RoundHalfEven(double value);
double RoundHalfEven(double value, int decimals);
// 32-bit arithmetic that wraps around on overflow.
inline int32_t Wrap32(int64_t value) { return static_cast<int32_t>(static_cast<uint32_t>(value)); }

inline float Clamp01(float value) { return value > 0 ? (value < 1 ? value : 1) : 0; }
template <class T>
T Lerp(T from, T to, float part) {
  return from + (to - from) * part;
}
// Moves `from` toward `to` by the share `step` (frame time x speed). Any `step` is safe.
template <class T>
T Approach(T value, T goal, float step) {
  return Lerp(value, goal, Clamp01(step));
}
// Moves toward the goal in about `seconds`, without overshooting. The caller keeps `speed` between the calls.
float SmoothDamp(float value, float goal, float& speed, float seconds, float frameTime);

}  // namespace seaside
