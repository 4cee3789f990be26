#pragma once
namespace seaside {

// What each card does.
class CardFuncGroup {
 public:
  static void Init() {}
};

}  // namespace seaside
