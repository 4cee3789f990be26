#pragma once
#include <string_view>

namespace seaside {

struct Picture;

// Short ways to what every room shows.
class CommonUIUtils {
 public:
  static void AddQuickMsg(std::string_view, float, const Picture* = nullptr) {}
  static void PlayBlack(float, float, float) {}
};

}  // namespace seaside
