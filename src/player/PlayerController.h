#pragma once
#include "characters/PawnController.h"

namespace seaside {

class SceneDector;
class SceneEntrance;

// The player's own character, driven by the input.
class PlayerController : public PawnController {
 public:
  enum ActionType { TOOL_, SEED_ };  // what the action button does

  bool _isInSleep = false;
  bool _cantMoveOrJump = false;  // while something is placed, cast or drawn

  void Init() override;
  void controllerFixedUpdate() override;

  // Whoever locks the input lets go of it again; until then the player does nothing by itself.
  void AddLockPlayerInput();
  void RemoveLockPlayerInput() { --_lockPlayerInputNum; }
  void AddInterrupt() override { AddLockPlayerInput(); }
  void RemoveInterrupt() override { RemoveLockPlayerInput(); }

  // For so many seconds at least the bag keeps to the item that is used.
  void SetLockChangeUseItemTime(float seconds);
  bool LockChangeUseItemIndex() const { return _lastLockChangeUseIndexTime > 0; }
  ActionType ThisActionType() const { return _thisActionType; }
  void SetThisActionType(ActionType type) { _thisActionType = type; }
  bool CantMoveOrJump() const { return _cantMoveOrJump; }
  void SetCantMoveOrJump(bool stands) { _cantMoveOrJump = stands; }
  bool AutoInputNormalSpeedUp() const { return _autoInputNormalSpeedUp; }  // runs unless told otherwise
  void SetAutoInputNormalSpeedUp(bool runs) { _autoInputNormalSpeedUp = runs; }
  Ref<SceneDector> MainDector() const { return _mainDector; }
  Ref<SceneDector> HeadDector() const { return _headDector; }

  void PlayAction(bool isClick, int index);
  void EndPlayAction();
  bool IsInRunningAction() const;

  Ref<SceneEntrance> TEntrance() const { return _entrance; }  // the one it stands in
  void SetTEntrance(Ref<SceneEntrance> entrance);

  void Describe(Fields& fields) override;
  void OnFrame() override;

 private:
  void OnDectoredObjChanged(Ref<Object> obj, bool isAdd);
  void CheckInput();
  bool UseNearItem();         // false: no key for that was pressed
  bool HasFreeHands() const;  // and eyes

  ActionType _thisActionType = TOOL_;
  float _lastLockChangeUseIndexTime = 0;
  Ref<SceneDector> _mainDector, _headDector;
  Ref<SceneEntrance> _entrance;
  bool _autoInputNormalSpeedUp = true;
};

}  // namespace seaside
