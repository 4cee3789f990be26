#include "player/PlayerController.h"

#include "characters/Pawn.h"
#include "core/InGameManager.h"
#include "core/TotalGameManager.h"
#include "dialog/FateManager.h"
#include "dialog/ShowSystem.h"
#include "engine/input/Input.h"
#include "engine/scene/Fields.h"
#include "engine/time/Time.h"
#include "player/InputAxisManager.h"
#include "player/SceneDector.h"
#include "world/SceneEntrance.h"

#include <algorithm>

namespace seaside {

namespace {

const ComponentType type = ComponentType::Of<PlayerController>("PlayerController");

bool Fires(std::string_view axis) { return InputAxisManager::instance->GetAxis(axis, false); }

}  // namespace

void PlayerController::Init() {
  PawnController::Init();
  if (!_mainDector) _mainDector = Host().GetBelow<SceneDector>();
  _mainDector->OnDectoredObjChanged.Add(
      this, [this](Ref<Object> obj, bool isAdd) { OnDectoredObjChanged(obj, isAdd); });
  if (!_headDector) return;
  _headDector->OnDectoredObjChanged.Add(this, [this](Ref<Object> object, bool isInside) {
    if (object && object->Tag() == "water") _pawn->SetIsHeadInWater(isInside);
  });
}

void PlayerController::OnFrame() {
  if (TotalGameManager::instance->IsInWaitToStartGame()) return;
  _lastLockChangeUseIndexTime = std::max(_lastLockChangeUseIndexTime - Time::instance().Frame(), 0.f);
}

void PlayerController::controllerFixedUpdate() {
  CheckInput();
  PawnController::controllerFixedUpdate();
}

void PlayerController::AddLockPlayerInput() {
  ++_lockPlayerInputNum;
  SetTargetPos(Host().Position());  // or it would go on to where it was heading
}

void PlayerController::OnDectoredObjChanged(Ref<Object> obj, bool isAdd) {
  Ref<SceneEntrance> entrance;
  for (const Ref<SceneInteractItem>& item : _mainDector->GetSceneInteractItems())
    if (auto* door = dynamic_cast<SceneEntrance*>(item.Get()); door && door->CanbeUseByPlayer() && !entrance)
      entrance = door;
  SetTEntrance(entrance);
  if (obj && obj->Tag() == "water") _pawn->SetIsInWater(isAdd);
}

void PlayerController::SetTEntrance(Ref<SceneEntrance> entrance) {
  if (entrance == _entrance) return;
  _entrance = entrance;
  FateManager& story = InGameManager::instance->FateMgr();
  entrance ? story.AddMark("in_entrance") : story.RemoveMark("in_entrance");
}

void PlayerController::SetLockChangeUseItemTime(float seconds) {
  _lastLockChangeUseIndexTime = std::max(_lastLockChangeUseIndexTime, seconds);
}

bool PlayerController::HasFreeHands() const {
  return !IsInEating() && !IsInReading() && !IsInPlayGuitar() && !InTransportMediumItem() &&
         !InTransportLargeItem();
}

void PlayerController::CheckInput() {
  const Input& input = Input::instance();
  const bool isFree = !LockPlayerInput();
  SetInputVal_Horizontal(isFree && !_cantMoveOrJump ? input.Axis("Horizontal") : 0);
  SetInputVal_Vertical(input.Axis("Vertical"));
  const bool isOnFoot = isFree && TDriveState() == DriveState::NONE;
  if (isOnFoot && !ShowSystem::instance->IsInShow()) {
    const Vec3 at = Host().Position();
    SetTargetPos(Vec3(at.x + InputVal_Horizontal(), at.y + InputVal_Vertical(), at.z));
  }

  if (!input.IsHeld(Key::C)) EndPlayAction();  // also when a panel came in between
  if (isFree && UseNearItem()) return;

  const bool canRun = isFree && HasFreeHands() && !_isInUsingBigTool;
  SetIsInputNormalSpeedUp(_autoInputNormalSpeedUp && (canRun || ShowSystem::instance->IsInShow()));
  SetIsInputSpeedUp(Fires("SpeedUp") && canRun);

  const bool jumps = Fires("Jump");
  if (jumps && isOnFoot && !InTransportMediumItem() && !InTransportLargeItem() && !_cantMoveOrJump)
    input.Axis("Vertical") < -0.8f ? DownJump() : Jump();

  if (!isOnFoot || !HasFreeHands()) return;
  if (Fires("Action"))
    PlayAction(true, 0);
  else if (Fires("Action_1"))
    PlayAction(true, 1);
  if (input.IsDown(Key::C)) PlayAction(false, 0);
}

bool PlayerController::UseNearItem() {
  const bool drives = TDriveState() == DriveState::DRIVE;
  if (Fires("Scene") && (drives || TDriveState() == DriveState::NONE)) {
    for (const Ref<SceneInteractItem>& item : _mainDector->GetSceneInteractItems()) {
      auto* door = dynamic_cast<SceneEntrance*>(item.Get());
      if (!door || (drives && !door->CanEnterVehicle())) continue;
      door->OnSceneInteractItemSelected(this, false);
      break;
    }
    return true;
  }
  if (!Fires("Interact") || IsInEating() || IsInReading() || IsInPlayGuitar()) return false;
  Ref<SceneInteractItem> nearest;
  const auto distance = [this](const Ref<SceneInteractItem>& item) {
    return Length(Vec2(item->Host().Position()) - Vec2(Host().Position()));
  };
  for (const Ref<SceneInteractItem>& item : _mainDector->GetSceneInteractItems())
    if (!dynamic_cast<SceneEntrance*>(item.Get()) && (!nearest || distance(item) < distance(nearest)))
      nearest = item;
  if (nearest) nearest->OnSceneInteractItemSelected(this, true);
  return true;
}

void PlayerController::PlayAction(bool isClick, int index) {
  if (_thisActionType == TOOL_) _pawn->PlayPawnAction(isClick, index);
}
void PlayerController::EndPlayAction() { _pawn->EndPawnAction(); }
bool PlayerController::IsInRunningAction() const { return _pawn->IsInRunningAction(); }

void PlayerController::Describe(Fields& fields) {
  PawnController::Describe(fields);
  fields("_mainDector", _mainDector);
  fields("_headDector", _headDector);
  fields.Read("_thisActionType", [this] { return _thisActionType; });
}

}  // namespace seaside
