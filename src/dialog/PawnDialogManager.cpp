#include "dialog/PawnDialogManager.h"

#include "characters/state/PlayerState.h"
#include "core/Game.h"
#include "core/time/G_Time.h"
#include "dialog/FeatureDialogManager.h"
#include "dialog/Traffic.h"
#include "homes/furniture/SII_HoldPeople.h"
#include "player/NCamera.h"
#include "player/PlayerController.h"
#include "tasks/HeadArrowManager.h"
#include "ui/UIManager.h"
#include "world/BaseSceneManager.h"
#include "world/GroundActiveSpace.h"
#include "world/Walls.h"
#include "world/vehicles/VehicleBase.h"

#include <cmath>

namespace seaside {

namespace {

// Sorting orders in front of other townspeople. Both keep them after the talk, when nobody may hide the
// player.
constexpr int kPlayerInFront = 110, kInFront = 109;
constexpr float kUsualFocus = 0;
constexpr const char* kArrow = "people_dialog";

// Skips people on a seat, whose order the seat sets, and returns false.
bool BringForward(Ref<PawnController> pawn, int order) {
  if (!pawn || pawn->HoldPeopleItem()) return false;
  pawn->SetStandingOrder(order);
  return true;
}

// Moves sideways on the ground, and stays where there is none. At the old height it could be inside a slope,
// and fall out of the world.
void MoveAside(auto& mover, float way) {
  constexpr float kGroundReach = 1, kDropHeight = 0.15f;  // lower, a corner could still be inside a slope
  Vec2 foot = Vec2(mover.FootPos()->Position()) + Vec2(way, 0);
  Ref<GroundActiveSpace> ground;
  const Ref<BaseScene> place = BaseSceneManager::instance->GetMainPlayerScene();
  if (place && place->GetPosInGroundActiveSpace(foot, foot, ground, kGroundReach))
    mover.SetWorldPosBySetFootPos(foot.x, foot.y + kDropHeight);
}

// Half a step away from the player, if the two stand in one another. From whoever works in a fixed place,
// the player's vehicle rolls back.
void StepAside(PawnController& pawn) {
  const bool isRiding = Hero().TDriveState() == DriveState::DRIVE;
  const float apart = isRiding ? 1 : 0.7f;  // handlebars need more room
  const Vec3 at = pawn.Host().Position();
  const float gap = at.x - Hero().Host().Position().x;
  if (std::abs(gap) >= apart || pawn.TVehicle()) return;
  const float way = (gap < 0 ? -apart : apart) - gap;
  if (const Ref<SII_HoldPeople> place = pawn.HoldPeopleItem()) {
    if (!isRiding || place->IsSeat()) return;
    VehicleBase& vehicle = *Hero().TVehicle();
    return MoveAside(vehicle, vehicle.FreeWay(-way));
  }
  MoveAside(pawn, FreeWay({Vec2(at) - Vec2(0.2f, 0), Vec2(at) + Vec2(0.2f, 1)}, way));
  pawn.SetTargetPos(pawn.Host().Position());
}

}  // namespace

void PawnDialogManager::OnGameStart() {
  Clock().secondUpdate.Add(this, [this] { SecondUpdate(); });
}

std::shared_ptr<DialogCell> PawnDialogManager::GetDialog(Ref<DialogableTarget> player) const {
  for (const std::shared_ptr<DialogCell>& cell : _allDialogCellList)
    if (cell->player_0 == player || cell->player_1 == player) return cell;
  return nullptr;
}

void PawnDialogManager::RemoveDialog(std::shared_ptr<DialogCell> dialog) {
  if (std::erase(_allDialogCellList, dialog) == 0) return;
  for (const Ref<DialogableTarget>& side : {dialog->player_0, dialog->player_1})
    if (side) side->SetIsInDialog(false);
}

// With somebody

void PawnDialogManager::OnMainPlayerInvokeDialog(Ref<PlayerState> person) {
  OnMainPlayerInvokeDialog(person->Controller());
}

void PawnDialogManager::OnMainPlayerInvokeDialog(Ref<DialogableTarget> to_player) {
  const Ref<PlayerController> player = Hero();
  const Ref<Object> other = to_player->GetObj();
  if (const Ref<PawnController> person = other->Get<PawnController>()) StepAside(*person);
  _allDialogCellList.push_back(std::make_shared<DialogCell>(DialogCell{player, to_player}));
  SetIsInMainPlayerInvokeDialog(true);
  player->Player()->SetIsInDialog(true);
  const bool isOtherLeft = other->Position().x < player->Host().Position().x;
  player->SetIsLeft(isOtherLeft);
  if (player->TDriveState() == DriveState::DRIVE) player->TVehicle()->SetIsLeft(isOtherLeft);
  to_player->SetIsInDialog(true);
  const bool isPlayerInFront = BringForward(player, kPlayerInFront),
             isOtherInFront = BringForward(other->Get<PawnController>(), kInFront);
  if (!isPlayerInFront || !isOtherInFront) traffic::SetBehind(true);
}

void PawnDialogManager::SetIsInMainPlayerInvokeDialog(bool talks) {
  if (std::exchange(_isInMainPlayerInvokeDialog, talks) == talks) return;
  if (!talks) {
    traffic::SetBehind(false);
    NCamera::instance->EndFocus();
    HeadArrowManager::instance->RemoveHeadArrow(kArrow);
    return;
  }
  FocusOnTalk();
  HeadArrowManager::instance->CreateHeadArrow(kArrow, GetDialog(Hero())->player_1->GetObj(), 0);
}

void PawnDialogManager::FocusOnTalk() {
  const std::shared_ptr<DialogCell> talk = GetDialog(Hero());
  if (!talk) return;
  const Vec3 other = talk->player_1->GetObj()->Position();
  NCamera::instance->BeginFocus((Hero().Host().Position() + other) * 0.5f, kUsualFocus);
}

void PawnDialogManager::SecondUpdate() {
  if (!_isInMainPlayerInvokeDialog) return;
  // What a talk leads to, such as a kiss, is seen without the arrow.
  if (!UIManager::instance->PanelWithKeys()) HeadArrowManager::instance->RemoveHeadArrow(kArrow);
  if (Hero().LockPlayerInput()) return;
  SetIsInMainPlayerInvokeDialog(false);
  while (const std::shared_ptr<DialogCell> talk = GetDialog(Hero())) RemoveDialog(talk);
}

// Alone

void PawnDialogManager::OnMainPlayerSelfInvokeDialog(std::shared_ptr<FeatureDialog> dialog,
                                                     std::string_view title,
                                                     FeatureDialog::OnDowndialogFunc onhide) {
  if (!dialog) return;
  SetIsInPlayerSelfInvokeDialog(true);
  Dialogs().InvokeDownDialog(dialog, title, Player(), nullptr, [self = Ref(this), onhide](bool isOptionHide) {
    if (onhide) onhide(isOptionHide);
    self->SetIsInPlayerSelfInvokeDialog(false);
  });
}

void PawnDialogManager::SetIsInPlayerSelfInvokeDialog(bool thinks) {
  _isInPlayerSelfInvokeDialog = thinks;
  if (thinks)
    NCamera::instance->BeginFocus(Hero().Host().Position(), kUsualFocus);
  else
    NCamera::instance->EndFocus();
}

}  // namespace seaside
