#pragma once
#include "characters/ActivityGroup.h"
#include "characters/PawnState.h"
#include "dialog/DialogableTarget.h"
#include "engine/base/Vector.h"
#include "engine/scene/Component.h"
#include "engine/time/Sequence.h"

#include <memory>
#include <optional>
#include <string_view>
#include <vector>

namespace seaside {

class BegItem;
class DialogCloud;
class HandedItem;
class Pawn;
class PawnActivity;
class PlayerState;
class SII_HoldPeople;
class VehicleBase;
enum class DialogType;

enum class DriveState { NONE, DRIVE, PASSENGER, PASSENGER_CAN_MOVE };
std::vector<const char*> NamesOf(DriveState);

// Controls a character, whether it is shown or hidden: its activities, its movement and the things it holds.
// While the character is hidden, the controller keeps its pose, facing and hand items, and restores them when
// the body is shown again.
class PawnController : public Component, public DialogableTarget {
 public:
  Ref<PlayerState> _player;
  Ref<Pawn> _pawn;

  Ref<PlayerState> Player() const { return _player; }
  Ref<Pawn> OwnerPawn() const { return _pawn; }
  bool IsPlayer() const;  // whether it is the player's own character

  virtual void Init();          // called once at the start of a game, after the state's Init
  virtual void TickMinute() {}  // called each game minute
  virtual void controllerFixedUpdate();
  Ref<Object> GetObj() override;
  void SetIsInDialog(bool isInDialog) override;
  // While this counter is above 0, the player's input is ignored and a townsperson's goals wait.
  virtual void AddInterrupt() {}
  virtual void RemoveInterrupt() {}
  virtual void ReturnToPlace() {}  // a townsperson may have come from a seat or from behind a counter

  // ---- Activities. A new group ends the previous one.
  void AddActGroup(std::shared_ptr<ActivityGroup> group, bool force = false);
  void AddActGroup(std::shared_ptr<PawnActivity> activity);
  // Returns false if the present activity can't be cancelled.
  bool ClearAndAddActGroup(std::shared_ptr<ActivityGroup> group);
  bool IsAllActGroupCanBeCanceled() const;
  bool DeleteActGroup(int index);
  bool DeleteActGroup(const std::shared_ptr<ActivityGroup>& group);
  void DeleteAllActGroup();
  int GetActGroupNum() const { return static_cast<int>(_actGroupList.size()); }
  std::shared_ptr<ActivityGroup> GetActGroup(int index) const {
    return _actGroupList.at(static_cast<size_t>(index));
  }
  void NotifyActityIsFinished(const std::shared_ptr<PawnActivity>& activity);
  bool ChangeSecondAct(std::shared_ptr<PawnActivity> activity);
  void ClearSecondAct() { SetTSecondActivity(nullptr); }
  std::shared_ptr<PawnActivity> TActivity() const { return _activity; }
  void SetTActivity(std::shared_ptr<PawnActivity> activity) { SetActivity(_activity, std::move(activity)); }
  std::shared_ptr<PawnActivity> TSecondActivity() const { return _secondActivity; }
  void SetTSecondActivity(std::shared_ptr<PawnActivity> activity) {
    SetActivity(_secondActivity, std::move(activity));
  }
  std::shared_ptr<ActivityGroup> ThisActGroup() const { return _thisActGroup; }
  void SetThisActGroup(std::shared_ptr<ActivityGroup> group);

  // ---- Movement toward a target, in each fixed step
  Vec3 TargetPos() const { return _target_pos; }
  void SetTargetPos(Vec3 target) { _target_pos = target; }
  virtual bool IsWaiting() const { return false; }  // stands still on its way
  void MoveTo(Vec3 target);
  void LogicMoveTo(Vec3 target);  // moves a hidden character
  virtual void Jump();
  virtual void DownJump();                                             // drops through the platform below
  bool IsInputNormalSpeedUp() const { return _isInputNormalSpeedUp; }  // whether it runs instead of walking
  void SetIsInputNormalSpeedUp(bool runs) { _isInputNormalSpeedUp = runs; }
  bool IsInputSpeedUp() const { return _isInputSpeedUp; }  // whether it sprints
  void SetIsInputSpeedUp(bool sprints);  // ignored if the character is too weak, except on a vehicle
  float InputVal_Horizontal() const { return _inputVal_Horizontal; }
  void SetInputVal_Horizontal(float value) { _inputVal_Horizontal = value; }
  float InputVal_Vertical() const { return _inputVal_Vertical; }
  void SetInputVal_Vertical(float value) { _inputVal_Vertical = value; }
  bool LockPlayerInput() const { return _lockPlayerInputNum > 0; }
  int _lockPlayerInputNum = 0;
  Ref<Object> FootPos();
  void SetWorldPosBySetFootPos(float x, float y);
  // The moves of all characters are counted. This is the number of its own last one.
  uint64_t LastMove() const { return _lastMove; }
  static uint64_t Moves() { return _moves; }

  // ---- Pose and facing
  PawnState PState() const;
  void SetPState(PawnState state);
  SecondPawnState SecondPState() const;
  void SetSecondPState(SecondPawnState state);
  bool IsLeft() const;
  void SetIsLeft(bool isLeft);
  bool LockIsLeft() const { return _lockIsLeft; }
  void SetLockIsLeft(bool locks) { _lockIsLeft = locks; }

  // ---- Held things
  Ref<HandedItem> LeftHandItem() const;
  void SetLeftHandItem(Ref<HandedItem> item);
  Ref<HandedItem> RightHandItem() const;
  void SetRightHandItem(Ref<HandedItem> item);
  Ref<HandedItem> BodyHandItem() const;
  void SetBodyHandItem(Ref<HandedItem> item);
  Ref<HandedItem> FaceHandItem() const;
  void SetFaceHandItem(Ref<HandedItem> item);
  Ref<HandedItem> THandedItem() const;  // the held thing, except one at the face
  bool HandItem(const std::shared_ptr<BegItem>& item);
  bool WithDrawHandItem(bool addToBeg);
  bool InTransportMediumItem() const { return _isInTransportMediumItem; }
  void SetInTransportMediumItem(bool carries) { _isInTransportMediumItem = carries; }
  bool InTransportLargeItem() const { return _isInTransportLargeItem; }
  void SetInTransportLargeItem(bool carries) { _isInTransportLargeItem = carries; }
  bool _isInUsingBigTool = false;  // it can't run with this tool

  // ---- The vehicle, seat, bed, bath or ride that it uses
  virtual Ref<VehicleBase> TVehicle() const { return _vehicle; }
  virtual void SetTVehicle(Ref<VehicleBase> vehicle);
  DriveState TDriveState() const { return _driveState; }
  void SetTDriveState(DriveState state) { _driveState = state; }
  void CheckAndDownVehicle();
  Ref<SII_HoldPeople> HoldPeopleItem() const { return _holdPeopleItem; }
  void SetHoldPeopleItem(Ref<SII_HoldPeople> holder);  // leaves the previous one
  void CheckAndUnHoldItem() { SetHoldPeopleItem(nullptr); }
  bool IgnoreHoldUnholdByMove() const { return _ignoreHoldUnholdByMove; }
  void SetIgnoreHoldUnholdByMove(bool ignores) { _ignoreHoldUnholdByMove = ignores; }

  // ---- Its sorting order. A seat has one of its own, so this one shows while the character stands.
  int StandingOrder() const { return _standingOrder; }
  void SetStandingOrder(int order);
  void ResetStandingOrder() { SetStandingOrder(_usualOrder); }

  // ---- Whether it is shown
  virtual bool IsInShow() const { return _isInShow; }  // actors of a cut-scene are always shown
  virtual void SetIsInShow(bool isInShow);
  bool IsShow() const { return _isShow; }
  void SetIsShow(bool isShown);
  void UpdateShowStatus();

  // ---- Speech and gestures
  void Greet();
  void Greet_Far();
  void Laugh();
  void Curse();
  void Shrug();
  void Nod();
  void ShowDialogCloud(DialogType type, std::string_view text, float seconds);
  void ShowDialogCloud(std::string_view text, float seconds);
  void HideDialogCloud();
  void BeMassage(Ref<PawnController> masseur);

  bool IsInEating() const { return _isInEating; }
  void SetIsInEating(bool value) { _isInEating = value; }
  bool IsInReading() const { return _isInReading; }
  void SetIsInReading(bool value) { _isInReading = value; }
  bool IsInPlayGuitar() const { return _isInPlayGuitar; }
  void SetIsInPlayGuitar(bool value) { _isInPlayGuitar = value; }

  void Describe(Fields& fields) override;
  void OnWake() override;
  void OnFixedStep() override;
  void OnMoved() override { _lastMove = ++_moves; }

 private:
  // One of the four hand slots, of the controller and of the body
  struct HandSlot {
    Ref<HandedItem> PawnController::*kept;
    Ref<HandedItem> (Pawn::*get)() const;
    void (Pawn::*set)(Ref<HandedItem>);
  };
  static const HandSlot kLeftHand, kRightHand, kBodyHand, kFaceHand;
  Ref<HandedItem> GetHand(const HandSlot& slot) const;
  void SetHand(const HandSlot& slot, Ref<HandedItem> item);
  void ShowHeldItem();
  SecondPawnState RestingPose() const;

  void SetActivity(std::shared_ptr<PawnActivity>& slot, std::shared_ptr<PawnActivity> activity);
  void UpdateActGroupOnActivityFinished();
  void PlayEmote(std::optional<Sequence>& pending, SecondPawnState state, float seconds);

  std::shared_ptr<PawnActivity> _activity, _secondActivity;
  std::vector<std::shared_ptr<ActivityGroup>> _actGroupList;  // the first one is current
  std::shared_ptr<ActivityGroup> _thisActGroup;
  bool _isClearingGroups = false;
  static inline uint64_t _moves = 0;
  uint64_t _lastMove = 0;
  Vec3 _target_pos;
  bool _isInputNormalSpeedUp = false, _isInputSpeedUp = false;
  float _inputVal_Horizontal = 0, _inputVal_Vertical = 0;
  bool _isInEating = false, _isInReading = false, _isInPlayGuitar = false;

  Ref<Object> _footPos;
  bool _isInShow = false, _isShow = true;
  std::optional<Sequence> _show_seq;  // hides the body after a delay
  Ref<SII_HoldPeople> _holdPeopleItem;
  PawnState _pstate = PawnState::Idle;
  SecondPawnState _pSecondState = SecondPawnState::None;
  bool _ignoreHoldUnholdByMove = false;
  int _usualOrder = 0, _standingOrder = 0;
  bool _lockIsLeft = false, _isLeft = false;
  bool _isInTransportMediumItem = false, _isInTransportLargeItem = false;
  Ref<HandedItem> _leftHandItem, _rightHandItem, _bodyHandItem, _faceHandItem;
  DriveState _driveState = DriveState::NONE;
  Ref<VehicleBase> _vehicle;
  Ref<DialogCloud> _dialogCloud;
  std::optional<Sequence> seq_greet, seq_laugh, seq_curse, seq_shrug, seq_nod;  // they end the gestures
};

}  // namespace seaside
