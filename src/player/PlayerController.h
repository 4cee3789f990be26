#pragma once
#include "characters/PawnController.h"
#include "core/CommonOption.h"

#include <optional>
#include <string_view>
#include <vector>

namespace seaside {

class AIController;
class SceneDector;
class SceneEntrance;
class SceneInteractItem;
class SceneItem;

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
  void RemoveLockPlayerInput();
  void AddInterrupt() override { AddLockPlayerInput(); }
  void RemoveInterrupt() override { RemoveLockPlayerInput(); }

  // ---- What it is doing
  // For so many seconds at least the bag keeps to the item that is used.
  void SetLockChangeUseItemTime(float seconds);
  bool LockChangeUseItemIndex() const { return _lastLockChangeUseIndexTime > 0; }
  float LastLockChangeUseIndexTime() const { return _lastLockChangeUseIndexTime; }
  bool IsInUseItem() const { return _isInUseItem; }  // eats or drinks
  void SetIsInUseItem(bool uses) { _isInUseItem = uses; }
  ActionType ThisActionType() const { return _thisActionType; }
  void SetThisActionType(ActionType type) { _thisActionType = type; }
  bool CantMoveOrJump() const { return _cantMoveOrJump; }
  void SetCantMoveOrJump(bool stands) { _cantMoveOrJump = stands; }
  bool AutoInputNormalSpeedUp() const { return _autoInputNormalSpeedUp; }  // runs unless told otherwise
  void SetAutoInputNormalSpeedUp(bool runs) { _autoInputNormalSpeedUp = runs; }
  bool IsInRunningAction() const;

  // ---- What is near
  Ref<SceneDector> MainDector() const { return _mainDector; }
  Ref<SceneDector> HeadDector() const { return _headDector; }
  Ref<SceneEntrance> TEntrance() const { return _entrance; }  // the one it stands in
  void SetTEntrance(Ref<SceneEntrance> entrance);
  Ref<SceneInteractItem> TSceneInteractItem() const { return _sceneInteractItem; }  // the first it can use
  void SetTSceneInteractItem(Ref<SceneInteractItem> item);
  Ref<SceneInteractItem> SInterateItem() const { return _sInteractItem; }
  void SetSInterateItem(Ref<SceneInteractItem> item);  // uses it, if it can now
  Ref<VehicleBase> ThisNearOwnVehicle() const { return _thisNearOwnVehicle; }
  void SetNearOwnVehicle(Ref<VehicleBase> vehicle, bool isAdd);
  int OptionCount() const;  // what can be done with the things in reach; 0 while the input is locked
  CommonOption GetOption(int index) const;          // an empty one beyond the last
  CommonOption GetOption(Ref<Object> ritem) const;  // the first of that thing
  Ref<Object> NearestToUse() const;                 // the thing that "Interact" would use
  // Asks a thing anew. Once it has left, only one with buttons of its own stays, if more of it is in reach.
  bool IsNear(const SceneInteractItem& item) const;
  void UpdateSceneItemOptions(Ref<SceneInteractItem> item, bool isAdd);
  using PawnController::TVehicle;
  void SetTVehicle(Ref<VehicleBase> vehicle) override;

  // ---- What it does
  float GetAxisX() const;  // of the stick, else of keys and pad
  float GetAxisY() const;
  void PlayAction(bool isClick, int index);
  void EndPlayAction();
  void InvokeUseThisIndexBegItem();  // eats, wears, reads or places what the used slot of the bag holds
  bool AddNewItemToMainBeg(const std::shared_ptr<BegItem>& item);  // and says so
  void Kiss(Ref<AIController> lover);

  void Describe(Fields& fields) override;
  void OnFrame() override;
  void UpdateOptions(Object& obj, bool isAdd);  // it came into reach, or left it, or has changed

 private:
  void OnDectoredObjChanged(Ref<Object> obj, bool isAdd);
  void LookAround();  // asks all things in reach anew
  void UpdateLabels(const Object& obj, bool isAdd);
  void SetOption(Object& thing, bool isOffered,
                 std::optional<CommonOption> option);  // in place of its old ones
  void OnClick();
  void OnLongPress();
  void TakeBack(SceneItem& item);
  void SetThisNearOwnVehicle(Ref<VehicleBase> vehicle);
  void CheckAndRemoveOptions();  // those that can't be chosen any more
  void LookForCoins();

  // The parts of a fixed step
  void CheckInput();
  void Walk();
  void SelectBegSlot();
  bool UseNearItem(DriveState drive);  // false: no key for that was pressed
  void UseEntrance(DriveState drive);
  void UseNearestItem();
  void CheckMoves(DriveState drive);
  void CheckActions(DriveState drive);
  void CheckVehicle(DriveState drive);

  void Plant();
  void PlaceAnimal(const std::shared_ptr<BegItem>& item, const std::string& sceneId);

  ActionType _thisActionType = TOOL_;
  float _lastLockChangeUseIndexTime = 0;
  bool _isInUseItem = false;
  Ref<SceneDector> _mainDector, _headDector;
  bool _autoInputNormalSpeedUp = true;
  Ref<SceneEntrance> _entrance;
  Ref<SceneInteractItem> _sceneInteractItem, _sInteractItem;
  Ref<VehicleBase> _thisNearOwnVehicle;
  std::vector<CommonOption> _interactOptionList;  // in the order in which the things came into reach
  bool _isPickUpRefused = false;                  // until the button is let go of
  bool _isLongPressDone = false;                  // until the pointer is let go of
};

}  // namespace seaside
