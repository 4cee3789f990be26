#pragma once
#include <string>

namespace seaside {

// The mirror that judges an outfit.
class StyleMirrorSystem {
 public:
  void LoadFromTextAsset(const std::string&) {}
  static int GetCurrentDayKey();  // 0 without a clock
};

}  // namespace seaside
