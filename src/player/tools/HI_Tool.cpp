#include "player/tools/HI_Tool.h"

#include "characters/Pawn.h"
#include "core/Game.h"
#include "core/MathTool.h"
#include "dialog/FateManager.h"
#include "engine/base/Lists.h"
#include "engine/physics/Body.h"
#include "engine/physics/Physics.h"
#include "engine/scene/Fields.h"
#include "farm/LandItem.h"
#include "farm/animals/AnimalItemBody.h"
#include "items/bags/BegItem.h"
#include "player/PlayerController.h"
#include "player/input/PhoneTouchManager.h"
#include "tables/ItemConfig.h"
#include "ui/CommonUIUtils.h"

#include <utility>

namespace seaside {

namespace {
REGISTER_COMPONENT(HI_Tool);
constexpr const char* kMark = "in_use_tool";
constexpr float kFootBehind = 0.1f, kFootAhead = 0.4f, kFootHeight = 0.9f;
}  // namespace

void HI_Tool::SetIsInToolAction(bool hits) {
  const bool hasSwung = std::exchange(_isInToolAction, hits) && !hits;
  if (hits) {
    _isFined = false;
    _whyInVain = WhyInVain();
    _touched.clear();
  }
  if (const Ref<Collider> edge = Host().Get<Collider>()) {
    if (hasSwung && edge->IsEnabled()) StrikeAtFeet(*edge);
    if (hasSwung && edge->IsEnabled()) OnMiss();
    edge->SetEnabled(hits);
  }
  SetShown(_dectorObj, hits);
}

// Most strokes end ahead of what lies or crawls at the holder's feet.
void HI_Tool::StrikeAtFeet(Collider& edge) {
  if (!_ownerPawn) return;
  const float middle = (kFootAhead - kFootBehind) / 2;
  const Vec2 center =
      Vec2(_ownerPawn->Host().Position()) + Vec2{_ownerPawn->IsLeft() ? -middle : middle, kFootHeight / 2};
  for (const Ref<Collider>& near :
       Physics::instance().InBox(center, {kFootAhead + kFootBehind, kFootHeight})) {
    if (!edge.IsEnabled()) return;
    if (!near || Contains(_touched, near)) continue;
    const Object& host = near->Host();
    if (const Ref<LandItemBody> body = host.Get<LandItemBody>())
      body->OnTriggerEnter(*near, edge);
    else if (const Ref<AnimalItemBody> animal = host.Get<AnimalItemBody>())
      animal->OnTriggerEnter(*near, edge);
    else if (const Ref<SceneResponseItem> item = host.Get<SceneResponseItem>())
      item->OnTriggerEnter(*near, edge);
  }
}

void HI_Tool::OnTriggerEnter(Collider&, Collider& other) { _touched.push_back(other); }

int HI_Tool::Power() const { return _begItem ? _begItem->_power : 1; }

float HI_Tool::BaseDamage() const {
  const float power = static_cast<float>(Power());
  return _ownerPawn && _ownerPawn->OwnerPawn() ? power * _ownerPawn->OwnerPawn()->AttackRatio() : power;
}

float HI_Tool::BlastRatio() const {
  return 0.02f + (_begItem ? static_cast<float>(_begItem->_addBlast) * 0.02f : 0);
}

void HI_Tool::OnMiss() {
  if (!_whyInVain.empty() && OwnerPlayer()) CommonUIUtils::AddQuickMsgInDeltaTime(_whyInVain);
}

void HI_Tool::OnHand(Ref<Object> root, Ref<PawnController> ownerPawn) {
  HandedItem::OnHand(root, ownerPawn);
  if (!root || !ownerPawn) return;
  _ownerPawn = ownerPawn;
  ownerPawn->OwnerPawn()->SetPawnAction(_actionId);
  SetIsInToolAction(_isInToolAction);
  if (!ownerPawn->IsPlayer()) return;
  Story().AddMark(kMark);
  Hero().SetThisActionType(PlayerController::TOOL_);
}

void HI_Tool::OnUnHanded(Ref<Object>, Ref<PawnController>) {
  if (!_ownerPawn || !_ownerPawn->OwnerPawn()) return;
  _ownerPawn->OwnerPawn()->ClearPawnAction();
  if (_ownerPawn->IsPlayer()) {
    Story().RemoveMark(kMark);
    PhoneTouchManager::instance->SetShowActionBtn(false);
  }
  _ownerPawn = nullptr;
}

void HI_Tool::SetIsShown(bool isShown) {
  HandedItem::SetIsShown(isShown);
  if (OwnerPlayer())
    PhoneTouchManager::instance->SetShowActionBtn(isShown, ItemConfig::GetData(_tool_item_id));
}

// Whoever takes it next doesn't go on with a swing during which it was put away.
void HI_Tool::InPool() {
  HandedItem::InPool();
  _isInToolAction = false;
}

void HI_Tool::OnHitItem() {
  if (const Ref<Collider> edge = Host().Get<Collider>()) edge->SetEnabled(false);
  if (_begItem) --_begItem->_lastDurability;
}

Ref<PlayerController> HI_Tool::OwnerPlayer() const {
  return dynamic_cast<PlayerController*>(_ownerPawn.Get());
}

void HI_Tool::Push(Ref<Object> thing, Vec2 way, float impulse) {
  if (const Ref<Body> body = thing ? thing->Get<Body>() : nullptr) body->Hit(MathTool::Unit(way) * impulse);
}

void HI_Tool::Describe(Fields& fields) {
  HandedItem::Describe(fields);
  FIELDS(_tool_item_id, _actionId, _dectorObj);
  fields.Read("_isInToolAction", [this] { return _isInToolAction; });
}

}  // namespace seaside
