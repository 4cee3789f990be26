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

// Drives a character, shown or hidden: what it does, where it goes, what it holds. A hidden one keeps its
// pose, facing and hand items here and gives them back to the body when it shows again.
class PawnController : public Component, public DialogableTarget {
 public:
  Ref<PlayerState> _player;
  Ref<Pawn> _pawn;

  Ref<PlayerState> Player() const { return _player; }
  Ref<Pawn> OwnerPawn() const { return _pawn; }
  bool IsPlayer() const;  // the player's own

  virtual void Init();          // once at the start of a game, after that of the state
  virtual void TickMinute() {}  // each minute of the game
  virtual void controllerFixedUpdate();
  Ref<Object> GetObj() override;
  void SetIsInDialog(bool isInDialog) override;
  // While something goes on with it the player gets no input, and a townsperson follows no goal. Counted.
  virtual void AddInterrupt() {}
  virtual void RemoveInterrupt() {}

  // ---- What it does. A new group ends the one before it.
  void AddActGroup(std::shared_ptr<ActivityGroup> group, bool force = false);
  void AddActGroup(std::shared_ptr<PawnActivity> activity);
  bool ClearAndAddActGroup(std::shared_ptr<ActivityGroup> group);  // false: it may not be disturbed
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

  // ---- Where it goes: toward its target, in each fixed step
  Vec3 TargetPos() const { return _target_pos; }
  void SetTargetPos(Vec3 target) { _target_pos = target; }
  void MoveTo(Vec3 target);
  void LogicMoveTo(Vec3 target);  // while hidden
  virtual void Jump();
  virtual void DownJump();                                             // through the platform it stands on
  bool IsInputNormalSpeedUp() const { return _isInputNormalSpeedUp; }  // runs instead of walking
  void SetIsInputNormalSpeedUp(bool runs) { _isInputNormalSpeedUp = runs; }
  bool IsInputSpeedUp() const { return _isInputSpeedUp; }  // sprints
  void SetIsInputSpeedUp(bool sprints);                    // only in good shape, or on wheels
  float InputVal_Horizontal() const { return _inputVal_Horizontal; }
  void SetInputVal_Horizontal(float value) { _inputVal_Horizontal = value; }
  float InputVal_Vertical() const { return _inputVal_Vertical; }
  void SetInputVal_Vertical(float value) { _inputVal_Vertical = value; }
  bool LockPlayerInput() const { return _lockPlayerInputNum > 0; }
  int _lockPlayerInputNum = 0;
  Ref<Object> FootPos();
  void SetWorldPosBySetFootPos(float x, float y);

  // ---- Pose and facing
  PawnState PState() const;
  void SetPState(PawnState state);
  SecondPawnState SecondPState() const;
  void SetSecondPState(SecondPawnState state);
  bool IsLeft() const;
  void SetIsLeft(bool isLeft);
  bool LockIsLeft() const { return _lockIsLeft; }
  void SetLockIsLeft(bool locks) { _lockIsLeft = locks; }

  // ---- What it holds
  Ref<HandedItem> LeftHandItem() const;
  void SetLeftHandItem(Ref<HandedItem> item);
  Ref<HandedItem> RightHandItem() const;
  void SetRightHandItem(Ref<HandedItem> item);
  Ref<HandedItem> BodyHandItem() const;
  void SetBodyHandItem(Ref<HandedItem> item);
  Ref<HandedItem> FaceHandItem() const;
  void SetFaceHandItem(Ref<HandedItem> item);
  Ref<HandedItem> THandedItem() const;  // what it holds, but for the face
  bool HandItem(const std::shared_ptr<BegItem>& item);
  bool WithDrawHandItem(bool addToBeg);
  bool InTransportMediumItem() const { return _isInTransportMediumItem; }
  void SetInTransportMediumItem(bool carries);
  bool InTransportLargeItem() const { return _isInTransportLargeItem; }
  void SetInTransportLargeItem(bool carries);
  bool _isInUsingBigTool = false;  // one does not run with it

  // ---- What holds it: a vehicle; a seat, bed, bath or ride
  virtual Ref<VehicleBase> TVehicle() const { return _vehicle; }
  virtual void SetTVehicle(Ref<VehicleBase> vehicle);
  DriveState TDriveState() const { return _driveState; }
  void SetTDriveState(DriveState state) { _driveState = state; }
  void CheckAndDownVehicle();
  Ref<SII_HoldPeople> HoldPeopleItem() const { return _holdPeopleItem; }
  void SetHoldPeopleItem(Ref<SII_HoldPeople> holder);  // the one before lets it go
  void CheckAndUnHoldItem() { SetHoldPeopleItem(nullptr); }
  bool IgnoreHoldUnholdByMove() const { return _ignoreHoldUnholdByMove; }
  void SetIgnoreHoldUnholdByMove(bool ignores) { _ignoreHoldUnholdByMove = ignores; }

  // ---- Whether it is seen
  virtual bool IsInShow() const { return _isInShow; }  // an actor of a cut-scene always is
  virtual void SetIsInShow(bool isInShow);
  bool IsShow() const { return _isShow; }
  void SetIsShow(bool isShown);
  void UpdateShowStatus();

  // ---- What it says and shows to others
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
  void OnFixedStep() override;

 private:
  // One of the four hand slots, here and on the body
  struct HandSlot {
    Ref<HandedItem> PawnController::*kept;
    Ref<HandedItem> (Pawn::*get)() const;
    void (Pawn::*set)(Ref<HandedItem>);
  };
  static const HandSlot kLeftHand, kRightHand, kBodyHand, kFaceHand;
  Ref<HandedItem> GetHand(const HandSlot& slot) const;
  void SetHand(const HandSlot& slot, Ref<HandedItem> item);

  void SetActivity(std::shared_ptr<PawnActivity>& slot, std::shared_ptr<PawnActivity> activity);
  void UpdateActGroupOnActivityFinished();
  void PlayEmote(std::optional<Sequence>& pending, SecondPawnState state, float seconds);
  void SetTransport(bool& flag, bool carries);

  std::shared_ptr<PawnActivity> _activity, _secondActivity;
  std::vector<std::shared_ptr<ActivityGroup>> _actGroupList;  // the first is current
  std::shared_ptr<ActivityGroup> _thisActGroup;
  bool _isClearingGroups = false;
  Vec3 _target_pos;
  bool _isInputNormalSpeedUp = false, _isInputSpeedUp = false;
  float _inputVal_Horizontal = 0, _inputVal_Vertical = 0;
  bool _isInEating = false, _isInReading = false, _isInPlayGuitar = false;

  Ref<Object> _footPos;
  bool _isInShow = false, _isShow = true;
  std::optional<Sequence> _show_seq;  // the hiding of the body, while it is due
  Ref<SII_HoldPeople> _holdPeopleItem;
  PawnState _pstate = PawnState::Idle;
  SecondPawnState _pSecondState = SecondPawnState::None;
  bool _ignoreHoldUnholdByMove = false;
  bool _lockIsLeft = false, _isLeft = false;
  bool _isInTransportMediumItem = false, _isInTransportLargeItem = false;
  Ref<HandedItem> _leftHandItem, _rightHandItem, _bodyHandItem, _faceHandItem;
  DriveState _driveState = DriveState::NONE;
  Ref<VehicleBase> _vehicle;
  Ref<DialogCloud> _dialogCloud;
  std::optional<Sequence> seq_greet, seq_laugh, seq_curse, seq_shrug, seq_nod;  // the end of each
};

}  // namespace seaside
