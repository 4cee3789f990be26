#pragma once
#include "characters/PawnController.h"

namespace seaside {

// The player's own character, driven by the input.
class PlayerController : public PawnController {
 public:
  bool _isInSleep = false;

  // A counter: whoever locks the input raises it and lowers it again.
  void AddLockPlayerInput() { ++_lockPlayerInputNum; }
  void RemoveLockPlayerInput() { --_lockPlayerInputNum; }

  void Describe(Fields& fields) override;
};

}  // namespace seaside
