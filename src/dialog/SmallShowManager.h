#pragma once
namespace seaside {

// Small scenes that one character plays.
class SmallShowManager {
 public:
  void Init() {}
  bool IsInSmallShow() const { return false; }
};

}  // namespace seaside
