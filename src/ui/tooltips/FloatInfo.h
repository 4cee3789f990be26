#pragma once
#include <string>

namespace seaside {

// The texts of an info tooltip.
struct FloatInfo {
  std::string title{}, desc{};
  std::string second_title{};  // optional
};

}  // namespace seaside
