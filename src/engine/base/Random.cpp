/*
 * Draws from one Mersenne Twister that the whole program shares. Both draws first take the front
 * of the queue that Expect fills, and turn to the generator only when it is empty. Neither global
 * has a lock, so the calls must not overlap between threads.
 */
#include "engine/base/Random.h"

#include <algorithm>
#include <deque>
#include <random>

namespace seaside {

namespace {
std::mt19937_64 source{std::random_device{}()};
std::deque<float> expected;

bool TakeExpected(float& share) {
  if (expected.empty()) return false;
  share = expected.front();
  expected.pop_front();
  return true;
}
}  // namespace

void Random::Seed(uint64_t seed) { source.seed(seed); }
void Random::Expect(std::initializer_list<float> shares) { expected.assign(shares); }

float Random::Real(float min, float max) {
  float share;
  if (!TakeExpected(share)) {
    constexpr uint32_t kSteps = 1u << 24;  // as many steps as a float tells apart below 1
    // The extra step lets the share reach exactly 1, so `max` can come up.
    share = static_cast<float>(source() % (kSteps + 1)) / static_cast<float>(kSteps);
  }
  if (share >= 1) return max;  // the sum below may miss it by a hair
  return std::clamp(min + (max - min) * share, std::min(min, max), std::max(min, max));
}

int Random::Int(int min, int max) {
  if (max <= min) return min;
  // In 64 bits, because the distance between two ints can overflow an int.
  const int64_t count = static_cast<int64_t>(max) - min;
  float share;
  // A share of 1 would land one past the last value, hence the cap: for Int(0, 6), 0.5 gives 3 and
  // 1 gives 5.
  if (TakeExpected(share))
    return static_cast<int>(min +
                            std::min(count - 1, static_cast<int64_t>(share * static_cast<float>(count))));
  return static_cast<int>(min + std::uniform_int_distribution<int64_t>(0, count - 1)(source));
}

}  // namespace seaside
