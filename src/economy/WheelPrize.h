#pragma once
#include <functional>
#include <string>

namespace seaside {

struct Picture;

// What a field of the prize wheel gives.
struct WheelPrize {
  std::string _prize_str;
  const Picture* _img_prize = nullptr;
  std::function<void()> _prize_func = nullptr;  // pays it, and says so
};

}  // namespace seaside
