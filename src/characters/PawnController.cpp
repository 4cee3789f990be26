/*
 * Decides what a character does and keeps its state whether or not its body is shown. Once the
 * game has started, each fixed step ticks a main and a second activity, lets the activity groups
 * move on and then walks toward the current target. While the character is shown, its Pawn holds
 * the pose, facing and hands; while it is hidden, the fields of the controller do, and
 * UpdateShowStatus carries the state across. Pose, held item, seat and vehicle affect each other,
 * so they have to be changed through the setters.
 */
#include "characters/PawnController.h"

#include "characters/Pawn.h"
#include "characters/PawnActivity.h"
#include "characters/PawnManager.h"
#include "core/Game.h"
#include "core/MESSAGE_TYPE.h"
#include "core/MessageDispatcher.h"
#include "core/TotalGameManager.h"
#include "core/resources/ResourceManager.h"
#include "engine/base/Lists.h"
#include "engine/base/Log.h"
#include "engine/draw/Drawable.h"
#include "engine/physics/Body.h"
#include "engine/scene/Fields.h"
#include "engine/time/Sequence.h"
#include "engine/time/Time.h"
#include "homes/furniture/SII_HoldPeople.h"
#include "items/bags/BegItem.h"
#include "player/tools/HandedItem.h"
#include "tables/ItemConfig.h"
#include "ui/CommonUIUtils.h"
#include "ui/UIManager.h"
#include "ui/UIPanelIndex.h"
#include "world/effects/DialogCloud.h"
#include "world/objects/SceneItem.h"
#include "world/vehicles/Mabiao.h"
#include "world/vehicles/VehicleBase.h"

#include <algorithm>
#include <cmath>

namespace seaside {

namespace {

REGISTER_COMPONENT(PawnController);

// Nobody proposes, kisses or strokes a cat with an axe in hand.
bool NeedsFreeHands(PawnState state) { return state == PawnState::Proposal; }
bool NeedsFreeHands(SecondPawnState state) {
  using enum SecondPawnState;
  return state == Kiss || state == Lu_Mao || state == Massage || state == Be_Massage;
}

}  // namespace

std::vector<const char*> NamesOf(DriveState) { return {"NONE", "DRIVE", "PASSENGER", "PASSENGER_CAN_MOVE"}; }

bool PawnController::IsPlayer() const { return PawnManager::instance->MainController().Get() == this; }

void PawnController::OnWake() { _usualOrder = _standingOrder = Host().Get<SortingGroup>()->SortingOrder(); }

void PawnController::Init() { UpdateShowStatus(); }

Ref<Object> PawnController::GetObj() { return Host(); }
void PawnController::SetIsInDialog(bool isInDialog) { _player->SetIsInDialog(isInDialog); }

void PawnController::OnFixedStep() {
  if (!TotalGameManager::instance->IsInWaitToStartGame()) controllerFixedUpdate();
}

void PawnController::controllerFixedUpdate() {
  const float seconds = Time::instance().Frame();
  // The local copies keep an activity alive while it ticks, since its steps can empty or refill
  // the slot.
  if (const auto activity = _activity) activity->Tick(this, seconds);
  if (const auto activity = _secondActivity) activity->Tick(this, seconds);
  const auto isOver = [](const std::shared_ptr<PawnActivity>& activity) {
    return activity && activity->IsFinished();
  };
  // The groups are updated while a finished second activity is still in its slot. The slot is then
  // checked anew, because the update can have put another activity there.
  if (isOver(_activity) || isOver(_secondActivity)) UpdateActGroupOnActivityFinished();
  if (isOver(_secondActivity)) ClearSecondAct();
  // Comes last, so a target set by a walking step already counts in this fixed step. A waiting
  // character gets its own position as the target and stays where it is.
  MoveTo(IsWaiting() ? Host().Position() : _target_pos);
}

// What it does

// Kill and Begin run steps that can set another activity. That one stays.
void PawnController::SetActivity(std::shared_ptr<PawnActivity>& slot,
                                 std::shared_ptr<PawnActivity> activity) {
  if (slot == activity) return;
  // The slot changes before Kill, so the closing steps of the old activity already find the new
  // one there. `before` keeps the old one alive until they are done.
  const auto before = std::exchange(slot, activity);
  if (before) before->Kill(this);
  if (activity && slot == activity) activity->Begin(this);
}

// Starts the activities of a group, or stops those of the current group if `group` is null. The
// main activity of a group with _isWaitSecondAct isn't started here but in
// UpdateActGroupOnActivityFinished.
void PawnController::SetThisActGroup(std::shared_ptr<ActivityGroup> group) {
  const auto before = std::exchange(_thisActGroup, group);
  if (group) {
    if (group->_second_act) SetTSecondActivity(group->_second_act);
    if (!group->_isWaitSecondAct) SetTActivity(group->_main_act);
    return;
  }
  SetTActivity(nullptr);
  // A second activity that has replaced the group's own, for example through ChangeSecondAct, goes
  // on.
  if (before && before->_second_act == _secondActivity) ClearSecondAct();
}

// Removes the current group once its main activity is finished, even if the second one still runs,
// and starts the first group of the list. A group that waits passes through here twice: the first
// call starts its second activity, and the call after that one has finished starts the main one.
void PawnController::UpdateActGroupOnActivityFinished() {
  if (_actGroupList.empty()) return;
  if (_thisActGroup && _thisActGroup->_main_act->IsFinished()) {
    std::erase(_actGroupList, _thisActGroup);
    SetThisActGroup(nullptr);
  }
  if (_actGroupList.empty()) return;
  const auto group = _actGroupList.front();
  SetThisActGroup(group);
  if (group->_isWaitSecondAct && group->_second_act->IsFinished()) SetTActivity(group->_main_act);
}

void PawnController::AddActGroup(std::shared_ptr<ActivityGroup> group, bool force) {
  // The closing steps that DeleteAllActGroup causes can get here. Their groups are dropped without
  // a message.
  if (_isClearingGroups) return;
  if (Contains(_actGroupList, group)) return Log::Error("activity group is already in group list");
  if (!force && !IsAllActGroupCanBeCanceled()) return CommonUIUtils::AddQuickMsg(Word("cant_act"));
  // A new group replaces the others instead of queuing behind them. With `force`, this includes
  // groups that can't be cancelled.
  DeleteAllActGroup();
  _actGroupList.push_back(std::move(group));
  UpdateActGroupOnActivityFinished();
}

void PawnController::AddActGroup(std::shared_ptr<PawnActivity> activity) {
  AddActGroup(std::make_shared<ActivityGroup>(std::move(activity), ""));
}

// Differs from AddActGroup in how it refuses: it shows no message and returns false, so the caller
// can react.
bool PawnController::ClearAndAddActGroup(std::shared_ptr<ActivityGroup> group) {
  if (!IsAllActGroupCanBeCanceled()) return false;
  DeleteAllActGroup();
  AddActGroup(std::move(group));
  return true;
}

// A group's function, if it has one, decides in place of its flag. An empty list counts as
// cancellable.
bool PawnController::IsAllActGroupCanBeCanceled() const {
  return std::all_of(_actGroupList.begin(), _actGroupList.end(),
                     [](const std::shared_ptr<ActivityGroup>& group) {
                       return group->_checkCanBeCanceledFunc ? group->_checkCanBeCanceledFunc(*group)
                                                             : group->_canBeCanceled;
                     });
}

bool PawnController::DeleteActGroup(int index) {
  if (index < 0 || index >= GetActGroupNum()) return false;
  const auto group = GetActGroup(index);
  // The group leaves the list before its activities are killed, so their closing steps don't find
  // it there any more. The local pointer keeps it alive until then.
  _actGroupList.erase(_actGroupList.begin() + index);
  if (group == _thisActGroup) SetThisActGroup(nullptr);
  UpdateActGroupOnActivityFinished();
  return true;
}

bool PawnController::DeleteActGroup(const std::shared_ptr<ActivityGroup>& group) {
  const auto place = std::find(_actGroupList.begin(), _actGroupList.end(), group);
  return DeleteActGroup(place == _actGroupList.end() ? -1 : static_cast<int>(place - _actGroupList.begin()));
}

// DeleteActGroup shortens the list before it runs any step, and AddActGroup adds nothing while the
// flag is set, so the loop ends.
void PawnController::DeleteAllActGroup() {
  _isClearingGroups = true;  // else a step that starts its activity again would make this endless
  while (GetActGroupNum() > 0) Guarded([this] { DeleteActGroup(0); }, [this] { return Path(); });
  _isClearingGroups = false;
}

// Lets the groups move on at once instead of in the next fixed step. An activity that is in
// neither slot is ignored.
void PawnController::NotifyActityIsFinished(const std::shared_ptr<PawnActivity>& activity) {
  if (activity == _secondActivity) UpdateActGroupOnActivityFinished();
  if (activity == _activity) UpdateActGroupOnActivityFinished();
}

bool PawnController::ChangeSecondAct(std::shared_ptr<PawnActivity> activity) {
  // An activity that has run before must start from its first step again. The one that is already
  // in the slot isn't reset, so asking for it again doesn't interrupt it.
  if (activity != _secondActivity) activity->RevertAllCells();
  if (_thisActGroup && !_thisActGroup->_canChangeSecondAct) return false;
  SetTSecondActivity(std::move(activity));
  return true;
}

// Where it goes

void PawnController::MoveTo(Vec3 target) {
  // A driver and an ordinary passenger are moved by the vehicle, not by their own target.
  if (_driveState != DriveState::NONE && _driveState != DriveState::PASSENGER_CAN_MOVE) return;
  // Only a target more than 0.1 units away to the side makes the character get up. If it is still
  // held after that, it doesn't move.
  if (_holdPeopleItem && !_ignoreHoldUnholdByMove && std::abs(target.x - Host().Position().x) > 0.1f)
    CheckAndUnHoldItem();
  if (_holdPeopleItem) return;
  if (_isShow)
    _pawn->MoveTo(target);
  else
    LogicMoveTo(target);
}

// Moves a hidden character along x alone, without the Pawn, so neither ground nor obstacles
// matter.
void PawnController::LogicMoveTo(Vec3 target) {
  constexpr float kHurry = 5;  // times the usual speed, since nobody sees it
  const Vec3 at = Host().Position();
  const float way = target.x - at.x;
  if (std::abs(way) <= 0.01f) return SetPState(PawnState::Idle);
  SetPState(PawnState::Walk);
  const float step = Time::instance().Frame() * _pawn->WalkSpeed() * kHurry;
  // The clamp prevents overshooting. With a walking speed of 1 and a fixed step of 0.02 s, `step`
  // is 0.1: a way of 0.34 is covered in three steps of 0.1 and one of 0.04, and the next call sets
  // Idle.
  Host().SetPosition(Vec3(at.x + std::clamp(way, -step, step), at.y, at.z));
  SetIsLeft(way < 0);
}

void PawnController::Jump() {
  if (const Ref<VehicleBase> vehicle = TVehicle(); vehicle && !vehicle->PassengerCanJump()) return;
  CheckAndUnHoldItem();
  _pawn->Jump();
}

void PawnController::DownJump() {
  CheckAndUnHoldItem();
  _pawn->DownJump();
}

void PawnController::SetIsInputSpeedUp(bool sprints) {
  const Ref<VehicleBase> vehicle = TVehicle();
  const bool isPowered = vehicle && vehicle->MaxEnergy() != 0;
  // An abnormal state prevents sprinting on foot or in a vehicle whose MaxEnergy is 0, but not in
  // one that has energy of its own.
  _isInputSpeedUp = sprints && (isPowered || !_player->IsInAbnormalState());
  _pawn->SetSpeedUpBlend(_isInputSpeedUp ? 1 : 0);
}

// Looks the child up on first use and keeps it. The result is null, with an error in the log, if
// the object has no child of that name.
Ref<Object> PawnController::FootPos() {
  if (!_footPos) _footPos = Host().Child("FootPos");
  if (!_footPos) Log::Error("foot is null : " + Host().Name());
  return _footPos;
}

// Shifts the character by the distance from its foot to the point. With the character at (5, 2)
// and its foot at (5, 1), the point (8, 0) moves the character to (8, 1), which brings the foot to
// (8, 0).
void PawnController::SetWorldPosBySetFootPos(float x, float y) {
  const Vec3 at = Host().Position(), foot = FootPos()->Position();
  Host().SetPosition(Vec3(at.x + x - foot.x, at.y + y - foot.y, at.z));
}

// Pose and facing

PawnState PawnController::PState() const { return _isShow ? _pawn->PState() : _pstate; }
void PawnController::SetPState(PawnState state) {
  // While something holds the character, its pose is fixed. A holder therefore has to set the pose
  // before it calls SetHoldPeopleItem.
  if (_holdPeopleItem && state != _pstate) return;
  const bool hadFreeHands = NeedsFreeHands(PState());
  if (_isShow) _pawn->SetPState(state);
  _pstate = state;
  if (NeedsFreeHands(state) != hadFreeHands) ShowHeldItem();
}

SecondPawnState PawnController::SecondPState() const {
  return _isShow ? _pawn->SecondPState() : _pSecondState;
}
void PawnController::SetSecondPState(SecondPawnState state) {
  if (NeedsFreeHands(state) && IsInEating()) DeleteAllActGroup();  // puts the dishes away
  // Asked only now, because the closing steps of the deleted groups can have changed the pose.
  const bool hadFreeHands = NeedsFreeHands(SecondPState());
  // None means that the arms have nothing else to do, so SecondPState can return the pose of the
  // held item after a call with None.
  if (state == SecondPawnState::None) state = RestingPose();
  if (_isShow) _pawn->SetSecondPState(state);
  _pSecondState = state;
  if (NeedsFreeHands(state) != hadFreeHands) ShowHeldItem();
}

// How the arms hold what is in the hand, while they do nothing else.
SecondPawnState PawnController::RestingPose() const {
  const Ref<HandedItem> held = THandedItem();
  return held && held->Host().IsActiveSelf() ? held->_pose : SecondPawnState::None;
}

bool PawnController::IsLeft() const { return _isShow ? _pawn->IsLeft() : _isLeft; }
void PawnController::SetIsLeft(bool isLeft) {
  if (_lockIsLeft) return;
  // In a vehicle, only the kept value changes and the visible body stays turned as it is.
  if (_isShow && _driveState == DriveState::NONE) _pawn->SetIsLeft(isLeft);
  _isLeft = isLeft;
}

// What it holds

const PawnController::HandSlot PawnController::kLeftHand{&PawnController::_leftHandItem, &Pawn::LeftHandItem,
                                                         &Pawn::SetLeftHandItem};
const PawnController::HandSlot PawnController::kRightHand{&PawnController::_rightHandItem,
                                                          &Pawn::RightHandItem, &Pawn::SetRightHandItem};
const PawnController::HandSlot PawnController::kBodyHand{&PawnController::_bodyHandItem, &Pawn::BodyHandItem,
                                                         &Pawn::SetBodyHandItem};
const PawnController::HandSlot PawnController::kFaceHand{&PawnController::_faceHandItem, &Pawn::FaceHandItem,
                                                         &Pawn::SetFaceHandItem};

// A HandSlot names the field that is used while the character is hidden and the Pawn's getter and
// setter for the same hand, so GetHand and SetHand serve all four hands.
Ref<HandedItem> PawnController::GetHand(const HandSlot& slot) const {
  return _isShow ? (*_pawn.*slot.get)() : this->*slot.kept;
}

void PawnController::SetHand(const HandSlot& slot, Ref<HandedItem> item) {
  // Has to be asked before the item changes, since RestingPose depends on it. Arms that are busy
  // with something else keep their pose.
  const bool armsRest = SecondPState() == RestingPose();
  if (_isShow) {
    (*_pawn.*slot.set)(item);
  } else {
    // The hidden body lets go of its old item, which somebody else may have by the time the body is shown.
    if ((*_pawn.*slot.get)() != item) (*_pawn.*slot.set)(nullptr);
    // No visible hand carries the item now, so it is put far away from the scene.
    if (item) item->Host().SetPosition(Vec3(100000, -100000, 0));
  }
  this->*slot.kept = item;
  // RestingPose looks at the kept item, so this has to follow the assignment above.
  if (armsRest) SetSecondPState(SecondPawnState::None);
  ShowHeldItem();
  // Also sent if the same item is set again, as happens when the player is shown.
  if (IsPlayer()) Send(MESSAGE_TYPE::PLAYER_HANDED_ITEM_CHANGED);
}

// What is held is hidden while the hands are needed. An item of the bag is also hidden in cut-scenes and in
// beds, baths and rides, but not on seats.
void PawnController::ShowHeldItem() {
  const Ref<HandedItem> held = THandedItem();
  if (!held) return;
  // Asked before the visibility changes, because RestingPose ignores an inactive item. After a
  // kiss, for example, the item is still hidden and both poses are None; once it is shown again,
  // the last line gives the arms its pose.
  const bool armsRest = SecondPState() == RestingPose();
  const bool isAway =
      held->_begItem &&
      (IsInShow() || (_holdPeopleItem && _holdPeopleItem->HoldPState() != PawnState::SitDown));
  held->SetIsShown(!isAway && !NeedsFreeHands(PState()) && !NeedsFreeHands(SecondPState()));
  if (armsRest) SetSecondPState(SecondPawnState::None);
}

Ref<HandedItem> PawnController::LeftHandItem() const { return GetHand(kLeftHand); }
void PawnController::SetLeftHandItem(Ref<HandedItem> item) { SetHand(kLeftHand, item); }
Ref<HandedItem> PawnController::RightHandItem() const { return GetHand(kRightHand); }
void PawnController::SetRightHandItem(Ref<HandedItem> item) { SetHand(kRightHand, item); }
Ref<HandedItem> PawnController::BodyHandItem() const { return GetHand(kBodyHand); }
void PawnController::SetBodyHandItem(Ref<HandedItem> item) { SetHand(kBodyHand, item); }
Ref<HandedItem> PawnController::FaceHandItem() const { return GetHand(kFaceHand); }
void PawnController::SetFaceHandItem(Ref<HandedItem> item) { SetHand(kFaceHand, item); }

// The left hand comes before the right one and the body last. What is on the face doesn't count as
// held.
Ref<HandedItem> PawnController::THandedItem() const {
  if (const Ref<HandedItem> item = LeftHandItem()) return item;
  if (const Ref<HandedItem> item = RightHandItem()) return item;
  return BodyHandItem();
}

// Puts away what is held and takes `item` in hand instead. With a null item it only empties the
// hands and returns false, so false doesn't mean that nothing has changed.
bool PawnController::HandItem(const std::shared_ptr<BegItem>& item) {
  if (TVehicle() || IsInShow()) return false;
  if (!WithDrawHandItem(/*addToBeg=*/true)) {
    CommonUIUtils::PlayerAddQuickMsg(this, Word("cant_get_back"));
    return false;
  }
  if (!item || item->itemId.empty()) return false;
  const ItemConfig& config = item->Config();
  // A hand object named in the table takes precedence over the size. Without one, items of size 1
  // or 2 get a general object, and smaller ones can't be held.
  const bool isLarge = config.Size == 2, isMedium = config.Size == 1,
             hasHandItem = !config.HasHandItem.empty();
  if (!hasHandItem && !isLarge && !isMedium) return false;
  const Ref<Object> made = Resources().InstanceObj(hasHandItem ? config.HasHandItem
                                                   : isLarge   ? "hand_large_item"
                                                               : "hand_medium_item");
  const Ref<HandedItem> held = made ? made->Get<HandedItem>() : nullptr;
  if (!held) return false;  // already logged
  // Set before the item goes into a hand, because ShowHeldItem uses it to recognise an item of the
  // bag.
  held->_begItem = item;
  if (!hasHandItem) {
    if (isLarge)
      SetInTransportLargeItem(true);
    else
      SetInTransportMediumItem(true);
    SetRightHandItem(held);
  } else if (held->THandItemLocation() == HandedItem::LEFT_HAND_) {
    SetLeftHandItem(held);
  } else if (held->THandItemLocation() == HandedItem::RIGHT_HAND_) {
    SetRightHandItem(held);
  } else {
    SetBodyHandItem(held);
  }
  return true;
}

bool PawnController::WithDrawHandItem(bool) {
  const Ref<HandedItem> held = THandedItem();
  if (!held) return true;
  // Only an item of the bag can be put away. Anything else in hand, such as an object from an
  // Equip step, stays there and makes the call fail.
  if (!held->_begItem || held->_begItem->itemId.empty()) return false;
  // The hands let go before the object is destroyed, so none of them refers to it afterwards.
  SetLeftHandItem(nullptr);
  SetRightHandItem(nullptr);
  SetBodyHandItem(nullptr);
  Resources().DestoryInstanceObj(held);
  SetInTransportMediumItem(false);
  SetInTransportLargeItem(false);
  return true;
}

// What holds it

void PawnController::SetTVehicle(Ref<VehicleBase> vehicle) {
  // _driveState has to be set before this call, because the dashboard and the status panel are
  // only for a player who drives, not for a passenger.
  _vehicle = vehicle;
  const bool rides = static_cast<bool>(vehicle);
  _pawn->OnVehilceStateChanged();
  // A kinematic body isn't moved by forces, so physics doesn't pull the rider out of the vehicle.
  // Rotation stays frozen on foot, too.
  if (const Ref<Body> body = Host().Get<Body>()) {
    body->SetKinematic(rides);
    body->Freeze(rides, /*rotation=*/true);
  }
  if (!IsPlayer()) return;
  Send(MESSAGE_TYPE::PLAYER_VEHICLE_CHANGED);
  if (const Ref<MabiaoManager> dashboard = MabiaoManager::instance) {
    const bool hasOne = rides && _driveState == DriveState::DRIVE && vehicle->HasMabiao();
    if (hasOne)
      dashboard->LoadMabiao(vehicle->MabiaoResId());
    else
      dashboard->UnloadMabiao();
  }
  if (rides && _driveState == DriveState::DRIVE)
    UIManager::instance->ShowPanel(UIPanelIndex::VehicleStatusPanel);
  else
    UIManager::instance->HidePanel(UIPanelIndex::VehicleStatusPanel);
}

void PawnController::CheckAndDownVehicle() {
  if (const Ref<VehicleBase> vehicle = TVehicle()) vehicle->PawnDownCar(this);
}

void PawnController::SetHoldPeopleItem(Ref<SII_HoldPeople> holder) {
  if (holder == _holdPeopleItem) return;
  // The field changes before the old holder is told, so whatever UnHoldPawn calls already sees the
  // new one.
  if (const Ref<SII_HoldPeople> before = std::exchange(_holdPeopleItem, holder)) before->UnHoldPawn(this);
  ShowHeldItem();
}

void PawnController::SetStandingOrder(int order) {
  _standingOrder = order;
  // While something holds the character, the order is only recorded and the drawn one stays as it
  // is.
  if (!_holdPeopleItem) Host().Get<SortingGroup>()->SetSortingOrder(order);
}

// Whether it is seen

void PawnController::SetIsInShow(bool isInShow) {
  _isInShow = isInShow;
  // A cut-scene makes a hidden character visible. Its end doesn't hide the character again; that
  // takes another call of SetIsShow.
  if (isInShow) SetIsShow(true);
  ShowHeldItem();
  if (_player) _player->UpdateAbnormalState();
}

void PawnController::SetIsShow(bool isShown) {
  // During a cut-scene, a request to hide is dropped and not made up for later.
  isShown = isShown || IsInShow();
  if (isShown == _isShow) return;
  _isShow = isShown;
  UpdateShowStatus();
}

void PawnController::UpdateShowStatus() {
  // Otherwise a character that is shown again within two seconds of being hidden would still be
  // switched off by the old sequence.
  if (_show_seq) _show_seq->Kill();
  if (_isShow) {
    _pawn->TBody()->SetActive(true);
    _pawn->SetEnabled(true);
    _pawn->OnShow();
    // _isShow is already true, so these setters pass the kept state on to the Pawn. A held
    // character's pose gets through as well, because it equals the recorded one.
    SetPState(_pstate);
    SetSecondPState(_pSecondState);
    SetIsLeft(_isLeft);
    SetLeftHandItem(_leftHandItem);
    SetRightHandItem(_rightHandItem);
    SetBodyHandItem(_bodyHandItem);
    return;
  }
  // Read from the Pawn directly, since the controller's own getters already return the kept
  // fields.
  _pstate = _pawn->PState();
  _pSecondState = _pawn->SecondPState();
  _isLeft = _pawn->IsLeft();
  _leftHandItem = _pawn->LeftHandItem();
  _rightHandItem = _pawn->RightHandItem();
  _bodyHandItem = _pawn->BodyHandItem();
  // These also go to the Pawn directly, so that the pose just saved isn't overwritten by Idle.
  _pawn->SetPState(PawnState::Idle);
  _pawn->SetSecondPState(SecondPawnState::None);
  _pawn->OnHide();
  _show_seq = Sequence().Wait(2).Call(this, [this] {
    _pawn->SetEnabled(false);
    _pawn->TBody()->SetActive(false);
  });
}

// What it shows to others

void PawnController::PlayEmote(std::optional<Sequence>& pending, SecondPawnState state, float seconds) {
  // Each kind of emote has its own timer, which starts anew if the emote is repeated. Both
  // greetings share one.
  if (pending) pending->Kill();
  SetSecondPState(state);
  pending = Sequence().Wait(seconds).Call(this, [this, state] {
    // The pose is only ended if it is still the same. If Curse begins two seconds after Laugh, the
    // timer of Laugh runs out at 2.6 s, finds Curse and leaves it alone.
    if (SecondPState() == state) SetSecondPState(SecondPawnState::None);
  });
}

void PawnController::Greet() { PlayEmote(seq_greet, SecondPawnState::Greet, 1.2f); }
void PawnController::Greet_Far() { PlayEmote(seq_greet, SecondPawnState::Greet_Far, 0.8f); }
void PawnController::Laugh() { PlayEmote(seq_laugh, SecondPawnState::Laugh, 2.6f); }
void PawnController::Curse() { PlayEmote(seq_curse, SecondPawnState::Curse, 1); }
void PawnController::Shrug() { PlayEmote(seq_shrug, SecondPawnState::Shrug, 0.6f); }
void PawnController::Nod() { PlayEmote(seq_nod, SecondPawnState::Nod, 1.5f); }

void PawnController::ShowDialogCloud(DialogType type, std::string_view text, float seconds) {
  _dialogCloud->Show(type, seconds, text);
}
void PawnController::ShowDialogCloud(std::string_view text, float seconds) {
  ShowDialogCloud(DialogType::TXT_, Player()->InOwnWords(text), seconds);
}
void PawnController::HideDialogCloud() { _dialogCloud->Hide(); }

void PawnController::BeMassage(Ref<PawnController> masseur) {
  if (TVehicle() || masseur->TVehicle()) return;
  // Each of the two interrupts is taken back by one call of `end` below.
  AddInterrupt();
  masseur->AddInterrupt();
  CheckAndUnHoldItem();
  masseur->CheckAndUnHoldItem();
  const Vec3 at = Host().Position(), beside = masseur->Host().Position();
  const bool isRight = at.x > beside.x;
  // The character goes to the side of the masseur on which it already is and turns its back. With
  // the masseur at 5 and the character at 7, it walks to 5.4 and faces right; the masseur also
  // faces right, toward it.
  AddActGroup(
      PawnActivity::Create({ActivityCell::ToPos(beside.x + (isRight ? 0.4f : -0.4f), at.y, /*isRun=*/false),
                            ActivityCell::SetDirection(at.x < beside.x),
                            ActivityCell::Delegate([masseur](Ref<PawnController> pawn) {
                              masseur->SetIsLeft(pawn->Host().Position().x < masseur->Host().Position().x);
                              masseur->SetSecondPState(SecondPawnState::Massage);
                              pawn->SetSecondPState(SecondPawnState::Be_Massage);
                            })}));
  const auto end = [](PawnController& pawn, float energy) {
    pawn.RemoveInterrupt();
    pawn.SetSecondPState(SecondPawnState::None);
    pawn.ReturnToPlace();
    if (pawn.IsPlayer()) pawn.Player()->_val_energy.AddVal(energy, /*playEffect=*/true);
  };
  // The 2.5 seconds count from this call and include the walk. Only a player's energy changes: 20
  // more for receiving the massage, 20 less for giving it.
  Sequence().Wait(2.5f).Call(this, [this, end] { end(*this, 20); }).Call(masseur, [masseur, end] {
    end(*masseur, -20);
  });
}

void PawnController::Describe(Fields& fields) {
  FIELDS(_player, _pawn, _dialogCloud);
  // PState asks the Pawn while the character is shown, so the kept field stands in until there is
  // one.
  fields.Read("_pstate", [this] { return _pawn ? PState() : _pstate; });
  fields.Read("_pSecondState", [this] { return _pawn ? SecondPState() : _pSecondState; });
  fields.Read("_isShow", [this] { return _isShow; });
  fields.Read("_lockPlayerInputNum", [this] { return _lockPlayerInputNum; });
}

}  // namespace seaside
