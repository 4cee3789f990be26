#pragma once
#include <cstdint>
#include <initializer_list>
#include <iterator>
#include <utility>

namespace seaside {

// A linear congruential generator, for pictures and sounds that look and sound the same in every run.
struct Lcg {
  uint32_t state;
  uint32_t Next() { return state = state * 1664525u + 1013904223u; }
};

// The source of all other random numbers.
class Random {
 public:
  static void Seed(uint64_t seed);
  // Uniform, including both ends.
  static float Real(float min, float max);
  static float Real() { return Real(0, 1); }
  // Uniform, without the upper end. An empty range gives `min`.
  static int Int(int min, int max);
  static bool Chance(float share) { return Real() < share || share >= 1; }  // 0 never, 1 always

  // Returns a random item. The list must not be empty.
  template <class List>
  static auto OneOf(const List& list) {
    return list[static_cast<size_t>(Int(0, static_cast<int>(std::size(list))))];
  }
  // Returns an item, each as often as its weight says, or null if no weight is above 0.
  template <class List, class WeightOf>
  static auto Weighted(const List& list, WeightOf weightOf) -> decltype(&*std::begin(list)) {
    float sum = 0;
    for (const auto& item : list) sum += static_cast<float>(weightOf(item));
    decltype(&*std::begin(list)) drawn = nullptr;
    if (sum <= 0) return drawn;
    float left = Real() * sum;
    for (const auto& item : list) {
      const auto weight = static_cast<float>(weightOf(item));
      if (weight <= 0) continue;
      drawn = &item;
      if ((left -= weight) < 0) break;
    }
    return drawn;
  }
  // Fisher-Yates: every order is equally likely.
  template <class List>
  static void Shuffle(List& list) {
    for (int left = static_cast<int>(list.size()); left > 1; --left)
      std::swap(list[left - 1], list[Int(0, left)]);
  }

  // For tests: the next draws use these shares (0 to 1) of their range instead of random numbers.
  static void Expect(std::initializer_list<float> shares);
};

}  // namespace seaside
