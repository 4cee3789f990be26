#include "player/tools/HI_Jianyigong.h"

#include "characters/Pawn.h"
#include "characters/PeopleAccForceCircle.h"
#include "characters/state/PlayerState.h"
#include "core/Game.h"
#include "core/MathTool.h"
#include "core/resources/ResourceManager.h"
#include "engine/input/Input.h"
#include "engine/physics/Body.h"
#include "engine/scene/Fields.h"
#include "engine/time/Time.h"
#include "engine/ui/Ui.h"
#include "items/bags/TBeg.h"
#include "player/PlayerController.h"
#include "player/input/MouseInputManager.h"
#include "player/tools/SII_Arrow.h"
#include "tables/ItemConfig.h"
#include "world/objects/CoinItem.h"

#include <algorithm>
#include <cmath>
#include <numbers>

namespace seaside {

namespace {

class HI_Gongjian : public Component {};  // marks a bow
REGISTER_COMPONENT(HI_Jianyigong);
REGISTER_COMPONENT(HI_Gongjian);

constexpr float kTiltSpeed = 60, kSteepest = 80;  // degrees, in a second and from the level

Ref<PeopleAccForceCircle> CircleOf(const Ref<PawnController>& pawn) {
  return pawn && pawn->OwnerPawn() ? pawn->OwnerPawn()->ForceCircle() : nullptr;
}

}  // namespace

bool HI_Jianyigong::CheckAndUseArrow() {
  if (!_ownerPawn) return false;
  TBeg& bag = *_ownerPawn->Player()->MainBeg();
  const TBeg::Place arrows = bag.GetFirstBIBItemByItemTag("arrow");
  if (!arrows) return false;
  _arrow_item_id = arrows->item->itemId;
  if (const Ref<Object> held = Resources().InstanceObj(arrows->item->Config().HasHandItem))
    _ownerPawn->SetRightHandItem(held->Get<HandedItem>());
  bag.DeleteItem(arrows);
  return true;
}

void HI_Jianyigong::OnBeginUse() {
  if (std::exchange(_isInRunning, true)) return;
  _rise = 0;
  if (const Ref<PlayerController> player = OwnerPlayer()) player->SetCantMoveOrJump(true);
  if (const auto circle = CircleOf(_ownerPawn)) circle->SetThisVal(0);
}

void HI_Jianyigong::OnFrame() {
  const Ref<PeopleAccForceCircle> circle = CircleOf(_ownerPawn);
  if (!circle) return;
  circle->SetThisVal(circle->ThisVal() + _addValSpeed * Time::instance().Frame());
  const Vec2 way = Aim(circle->Host().Position());
  circle->SetTargetDirection(Vec3(way));
  if (!_isInRunning) return;
  _ownerPawn->SetIsLeft(way.x < 0);
  _ownerPawn->OwnerPawn()->SetAim(std::atan2(way.y, std::abs(way.x)) * 2 / std::numbers::pi_v<float>);
}

Vec2 HI_Jianyigong::Aim(Vec2 from) {
  const Ref<PlayerController> player = OwnerPlayer();
  const float turn = player ? player->GetAxisX() : 0, tilt = player && _isInRunning ? player->GetAxisY() : 0;
  const Vec2 pointer = Input::instance().Pointer();
  if (std::exchange(_pointer, pointer) != pointer) _isPointerAiming = true;
  if (turn != 0 || tilt != 0) _isPointerAiming = false;
  if (_isPointerAiming && Ui::instance().PointsAtWorld())  // a finger on a button doesn't aim
    return MathTool::Unit(MouseInputManager::instance->MouseWorldPos() - from);
  _rise = std::clamp(_rise + tilt * kTiltSpeed * Time::instance().Frame(), -kSteepest, kSteepest);
  const float angle = _rise * std::numbers::pi_v<float> / 180;
  const bool isLeft = turn < 0 || (turn == 0 && _ownerPawn->IsLeft());
  return {std::cos(angle) * (isLeft ? -1.f : 1.f), std::sin(angle)};
}

void HI_Jianyigong::OnEndUse() {
  if (!std::exchange(_isInRunning, false)) return;
  if (!_arrow_item_id.empty()) OnShot();
  if (const Ref<PlayerController> player = OwnerPlayer()) player->SetCantMoveOrJump(false);
}

void HI_Jianyigong::OnUnHanded(Ref<Object> root, Ref<PawnController> ownerPawn) {
  OnEndUse();
  HI_Tool::OnUnHanded(root, ownerPawn);
}

void HI_Jianyigong::OnShot() {
  const Ref<PeopleAccForceCircle> circle = CircleOf(_ownerPawn);
  if (!circle) return;
  PlaySound("shot");
  const Ref<HandedItem> held = _ownerPawn->RightHandItem();
  const Vec3 from = (held ? held->Host() : Host()).Position();
  _ownerPawn->SetRightHandItem(nullptr);
  const Ref<Object> arrow = Resources().InstanceObj(_arrow_item_id);
  if (!arrow) return;
  arrow->SetPosition(from);
  arrow->Get<CoinItem>()->Init(std::make_shared<BegItem>(_arrow_item_id));  // else it could be lost in flight
  if (const Ref<SII_Arrow> head = arrow->Get<SII_Arrow>()) head->SetAttackVal(static_cast<float>(Power()));
  arrow->Get<Body>()->Hit(circle->TargetDirection() *
                          Lerp(_minArrowForce, _maxArrowForce, circle->ThisVal()));
}

void HI_Jianyigong::Describe(Fields& fields) {
  HI_Tool::Describe(fields);
  FIELDS(_minArrowForce, _maxArrowForce, _addValSpeed);
}

}  // namespace seaside
