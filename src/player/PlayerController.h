#pragma once
#include "characters/PawnController.h"

namespace seaside {

// The player's own character, driven by the input.
class PlayerController : public PawnController {
 public:
  bool _isInSleep = false;

  // A counter: whoever locks the input raises it and lowers it again.
  void AddLockPlayerInput() { ++_lockPlayerInput; }
  void RemoveLockPlayerInput() { --_lockPlayerInput; }
  int LockPlayerInput() const { return _lockPlayerInput; }

  void Describe(Fields& fields) override;

 private:
  int _lockPlayerInput = 0;
};

}  // namespace seaside
