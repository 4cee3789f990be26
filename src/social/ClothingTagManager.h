#pragma once
#include <string>
#include <string_view>

namespace seaside {

// What clothes say, and who likes them.
class ClothingTagManager {
 public:
  void Init() {}
  // A garment's own description, or the one given.
  std::string ResolveItemDescription(std::string_view itemId, const std::string& desc) const { return desc; }
};

}  // namespace seaside
