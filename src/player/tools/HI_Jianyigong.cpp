#include "player/tools/HI_Jianyigong.h"

#include "characters/Pawn.h"
#include "characters/PeopleAccForceCircle.h"
#include "characters/state/PlayerState.h"
#include "core/Game.h"
#include "core/MathTool.h"
#include "core/resources/ResourceManager.h"
#include "engine/physics/Body.h"
#include "engine/scene/Fields.h"
#include "engine/time/Time.h"
#include "items/bags/TBeg.h"
#include "player/PlayerController.h"
#include "player/input/MouseInputManager.h"
#include "player/tools/SII_Arrow.h"
#include "tables/ItemConfig.h"

namespace seaside {

namespace {

class HI_Gongjian : public Component {};  // marks a bow
REGISTER_COMPONENT(HI_Jianyigong);
REGISTER_COMPONENT(HI_Gongjian);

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
  if (const Ref<PlayerController> player = OwnerPlayer()) player->SetCantMoveOrJump(true);
  if (const auto circle = CircleOf(_ownerPawn)) circle->SetThisVal(0);
}

void HI_Jianyigong::OnFrame() {
  const Ref<PeopleAccForceCircle> circle = CircleOf(_ownerPawn);
  if (!circle) return;
  circle->SetThisVal(circle->ThisVal() + _addValSpeed * Time::instance().Frame());
  circle->SetTargetDirection(
      Vec3(MathTool::Unit(MouseInputManager::instance->MouseWorldPos() - circle->Host().Position())));
  if (_isInRunning) _ownerPawn->SetIsLeft(circle->TargetDirection().x < 0);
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
  if (const Ref<SII_Arrow> head = arrow->Get<SII_Arrow>()) head->SetAttackVal(static_cast<float>(Power()));
  arrow->Get<Body>()->Hit(circle->TargetDirection() *
                          Lerp(_minArrowForce, _maxArrowForce, circle->ThisVal()));
}

void HI_Jianyigong::Describe(Fields& fields) {
  HI_Tool::Describe(fields);
  fields("_minArrowForce", _minArrowForce);
  fields("_maxArrowForce", _maxArrowForce);
  fields("_addValSpeed", _addValSpeed);
}

}  // namespace seaside
