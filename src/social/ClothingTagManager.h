#pragma once
namespace seaside {

// What clothes say, and who likes them.
class ClothingTagManager {
 public:
  void Init() {}
};

}  // namespace seaside
