#pragma once
namespace seaside {

// Fainting and rescue.
class DeadManager {
 public:
  bool _isInDead = false;  // the player lies fainted

  void InvokePlayerDead() {}
};

}  // namespace seaside
