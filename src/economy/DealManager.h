#pragma once
namespace seaside {

// Deals and bargaining.
class DealManager {
 public:
  void OnGameStart() {}
};

}  // namespace seaside
