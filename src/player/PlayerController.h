#pragma once
#include "characters/PawnController.h"
#include "core/CommonOption.h"

#include <functional>
#include <optional>
#include <string_view>
#include <vector>

namespace seaside {

class AIController;
class CoinItem;
class PeopleInteract;
class SceneDector;
class SceneEntrance;
class SceneInteractItem;
class SceneItem;

// The player's own character. The input devices control it.
class PlayerController : public PawnController {
 public:
  enum ActionType { TOOL_, SEED_ };  // the effect of the action button

  bool _isInSleep = false;
  bool _cantMoveOrJump = false;  // while something is placed, cast or drawn

  void Init() override;
  void controllerFixedUpdate() override;

  // A counter: each holder adds the lock once and removes it once. While it is locked, the input does
  // nothing.
  void AddLockPlayerInput();
  void RemoveLockPlayerInput();
  void AddInterrupt() override { AddLockPlayerInput(); }
  void RemoveInterrupt() override { RemoveLockPlayerInput(); }

  // ---- What it is doing
  // The bag keeps the used item selected for at least this many seconds.
  void SetLockChangeUseItemTime(float seconds);
  bool LockChangeUseItemIndex() const { return _lastLockChangeUseIndexTime > 0; }
  float LastLockChangeUseIndexTime() const { return _lastLockChangeUseIndexTime; }
  bool IsInUseItem() const;  // the player eats, drinks or reads, and can take nothing else
  void SetIsInUseItem(bool uses) { _isInUseItem = uses; }
  ActionType ThisActionType() const { return _thisActionType; }
  void SetThisActionType(ActionType type) { _thisActionType = type; }
  bool CantMoveOrJump() const { return _cantMoveOrJump; }
  void SetCantMoveOrJump(bool stands) { _cantMoveOrJump = stands; }
  bool AutoInputNormalSpeedUp() const { return _autoInputNormalSpeedUp; }  // the player runs by default
  void SetAutoInputNormalSpeedUp(bool runs) { _autoInputNormalSpeedUp = runs; }
  bool IsInRunningAction() const;
  bool NeedsVertical() const;  // the axis swims, aims or moves what is in hand, so it chooses nothing
  // Whether the player has nothing in hand that a story would spoil: a talk, a panel, a tool, a piece of
  // music.
  bool IsFree() const;

  // ---- What is near the player
  Ref<SceneDector> MainDector() const { return _mainDector; }
  Ref<SceneDector> HeadDector() const { return _headDector; }
  Ref<SceneEntrance> TEntrance() const { return _entrance; }  // the entrance in which the player stands
  void SetTEntrance(Ref<SceneEntrance> entrance);
  // The first thing that the player can use.
  Ref<SceneInteractItem> TSceneInteractItem() const { return _sceneInteractItem; }
  void SetTSceneInteractItem(Ref<SceneInteractItem> item);
  Ref<SceneInteractItem> SInterateItem() const { return _sInteractItem; }
  void SetSInterateItem(Ref<SceneInteractItem> item);  // uses the thing if that is possible now
  Ref<VehicleBase> ThisNearOwnVehicle() const { return _thisNearOwnVehicle; }  // for the "UpVehicle" key
  int OptionCount() const;  // the number of options of all things in reach; 0 while the input is locked
  CommonOption GetOption(int index) const;          // an empty option if the index is too large
  CommonOption GetOption(Ref<Object> ritem) const;  // the thing's first option
  // The thing that the "Interact" key uses, unless the player chooses another one in the list.
  Ref<Object> Marked() const { return _marked; }
  // Marks whom or what the player has just been busy with, until the player walks on.
  void StayWith(Ref<Object> thing) { _company = thing; }
  // Updates the options of one thing. After the thing has left the reach, its options stay only if they have
  // their own buttons and another part of the thing is still in reach.
  bool IsNear(const SceneInteractItem& item) const;
  void UpdateSceneItemOptions(Ref<SceneInteractItem> item, bool isAdd);
  using PawnController::TVehicle;
  void SetTVehicle(Ref<VehicleBase> vehicle) override;

  // ---- Clicks
  // What a click on the thing does now.
  struct ClickAnswer {
    enum Worth { NOTHING, REFUSAL, DEED } worth = NOTHING;
    std::function<void()> call;
  };
  ClickAnswer AnswerToClick(const Object& thing);

  // ---- Actions
  float GetAxisX() const;  // from the stick on the screen, else from keys or the pad
  float GetAxisY() const;
  void PlayAction(bool isClick, int index);
  void UseTool();  // takes the tool that the thing in reach asks for, or uses the one in the hand
  void EndPlayAction();
  bool CheckRodAtHelm() const;       // tells whoever wants to fish while steering a boat where to do it
  void InvokeUseThisIndexBegItem();  // eats, wears, reads or places the item in the selected slot of the bag
  bool AddNewItemToMainBeg(const std::shared_ptr<BegItem>& item);  // shows a message, too
  void Kiss(Ref<AIController> lover);
  bool IsCourting() const { return _isKissing || PState() == PawnState::Proposal; }

  void Describe(Fields& fields) override;
  void OnFrame() override;
  void UpdateOptions(Object& obj, bool isAdd);  // call it when the thing came into reach, left it or changed

 private:
  void OnDectoredObjChanged(Ref<Object> obj, bool isAdd);
  void LookAround();    // updates the options of all things in reach
  void RenewOptions();  // what was in use or unripe when the player came can be usable by now
  void UpdateLabels(const Object& obj, bool isAdd);
  // Replaces the thing's old options.
  void SetOption(Object& thing, bool isOffered, std::optional<CommonOption> option);
  void OnClick();
  void OnLongPress();
  void SetThisNearOwnVehicle(Ref<VehicleBase> vehicle);
  Ref<Object> NextToUse() const;
  Ref<VehicleBase> NextToDrive() const;
  void MarkNext();
  void CheckAndRemoveOptions();  // removes options that can't be chosen any more
  void UseBegSlotAgain();        // takes the chosen item in hand
  void LookForCoins();
  bool PickUp(CoinItem& coin);
  void OfferTalk();

  // The parts of a fixed step
  void CheckInput();
  void Walk();
  bool UseNearItem(DriveState drive);  // returns false if no key for it was pressed
  void UseEntrance(DriveState drive);
  void UseNearestItem();
  void Strike();
  void CheckMoves(DriveState drive);
  void CheckActions(DriveState drive);
  void CheckVehicle(DriveState drive);

  void ApplyItemInUse();         // sows, fertilizes or pulls down, by the item in use
  bool RefuseToFurnish() const;  // says why if the player can't begin to furnish here
  void PlaceAnimal(const std::shared_ptr<BegItem>& item, const std::string& sceneId);

  ActionType _thisActionType = TOOL_;
  float _lastLockChangeUseIndexTime = 0;
  bool _isInUseItem = false;
  Ref<SceneDector> _mainDector, _headDector;
  bool _autoInputNormalSpeedUp = true;
  Ref<SceneEntrance> _entrance;
  Ref<SceneInteractItem> _sceneInteractItem, _sInteractItem;
  Ref<VehicleBase> _thisNearOwnVehicle;
  std::vector<Ref<PeopleInteract>> _inEarshot;  // all with whom one can talk
  Ref<Object> _marked, _company;
  bool _wasLocked = false;                        // in the last frame
  std::vector<CommonOption> _interactOptionList;  // in the order in which the things came into reach
  bool _isKissing = false;                        // from the first step towards the other
  bool _isStriking = false;                       // the held button repeats the action
  bool _isPickUpRefused = false;                  // until the button is released
  bool _isLongPressDone = false;                  // until the pointer is released
};

}  // namespace seaside
