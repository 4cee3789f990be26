#pragma once
#include <functional>
#include <string>

namespace seaside {

struct Picture;

// The prize of one field of the prize wheel.
struct WheelPrize {
  std::string _prize_str;
  const Picture* _img_prize = nullptr;
  std::function<void()> _prize_func = nullptr;  // pays the prize and shows a message
};

}  // namespace seaside
