#pragma once
#include <string>

namespace seaside {

// What an info tooltip says.
struct FloatInfo {
  std::string title{}, desc{};
  std::string second_title{};  // may be left out
};

}  // namespace seaside
