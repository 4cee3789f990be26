#pragma once
#include "characters/PawnController.h"

namespace seaside {

class SceneEntrance;

// The player's own character, driven by the input.
class PlayerController : public PawnController {
 public:
  bool _isInSleep = false;

  // A counter: whoever locks the input raises it and lowers it again.
  void AddLockPlayerInput() { ++_lockPlayerInputNum; }
  void RemoveLockPlayerInput() { --_lockPlayerInputNum; }

  Ref<SceneEntrance> TEntrance() const { return _entrance; }  // the one it stands in
  void SetTEntrance(Ref<SceneEntrance> entrance) { _entrance = entrance; }

  void Describe(Fields& fields) override;

 private:
  Ref<SceneEntrance> _entrance;
};

}  // namespace seaside
