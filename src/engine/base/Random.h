#pragma once
#include <cstdint>
#include <initializer_list>

namespace seaside {

// The game's one source of chance.
class Random {
 public:
  static void Seed(uint64_t seed);
  // Uniform, both ends included.
  static float Real(float min, float max);
  static float Real() { return Real(0, 1); }
  // Uniform, the upper end excluded; an empty range gives `min`.
  static int Int(int min, int max);
  static bool Chance(float share) { return Real() < share || share >= 1; }  // 0 never, 1 always

  // The next draws take these shares (0 to 1) of their range instead of chance. For tests.
  static void Expect(std::initializer_list<float> shares);
};

}  // namespace seaside
