#pragma once
namespace seaside {

// Delivery jobs.
class DeleveryManager {
 public:
  void OnGameStart() {}
};

}  // namespace seaside
