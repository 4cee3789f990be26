#pragma once
#include <string_view>

namespace seaside {

struct Picture;

// Short ways to what every room shows.
class CommonUIUtils {
 public:
  static void AddQuickMsg(std::string_view text, float seconds, const Picture* picture = nullptr);
  // Fades to black, stays so, and fades back.
  static void PlayBlack(float fadeSeconds, float blackSeconds, float backSeconds);
};

}  // namespace seaside
