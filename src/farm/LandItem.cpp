/*
 * Gives things on farmland their health, their body and their death. The body is a separate object
 * that passes its contacts on to the item. Damage runs from BeStruck through OnAttack to
 * SetIntBlood, and at 0 OnDead takes the item off its block, informs the listeners and removes the
 * object after a short wait.
 */
#include "farm/LandItem.h"

#include "core/Game.h"
#include "core/MESSAGE_TYPE.h"
#include "core/MessageDispatcher.h"
#include "core/resources/ResourceManager.h"
#include "core/resources/ResourceTag.h"
#include "engine/animation/Animator.h"
#include "engine/assets/Templates.h"
#include "engine/base/Random.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"
#include "engine/scene/Fields.h"
#include "engine/time/Sequence.h"
#include "farm/FarmLandBlock.h"
#include "player/tools/HI_DianZuan.h"
#include "player/tools/HandTools.h"

namespace seaside {

namespace {
class LandBloodItem : public Component {};  // marks things that need many blows
REGISTER_COMPONENT(LandItemBody);
REGISTER_COMPONENT(LandBloodItem);
}  // namespace

void LandItemBody::ShowNeedWater(bool isDry) {
  // The effect is created when water is first needed, and afterwards only shown or hidden.
  if (!_needWaterEffectObj && isDry)
    _needWaterEffectObj = Templates::instance().Create("Effect_NeedWater", Host());
  SetShown(_needWaterEffectObj, isDry);
}

// Uses the item's handlers, which check that a dead item yields nothing again.
void LandItemBody::OnTriggerEnter(Collider& mine, Collider& other) {
  if (_setSceneResponseItem) _setSceneResponseItem->OnTriggerEnter(mine, other);
}

void LandItemBody::OnCollisionEnter(const Contact& contact) {
  if (_setSceneResponseItem) _setSceneResponseItem->OnCollisionEnter(contact);
}

void LandItem::InitFunc() {
  SceneResponseItem::InitFunc();
  // The starting value becomes the upper limit. Loading a damaged item later lowers its health,
  // but not this limit.
  _intBloodCopy = _intBlood;
}

const std::string& LandItem::ResId() const { return Host().Get<ResourceTag>()->RES_ID; }

bool LandItem::UpdateBody() {
  // Nothing to do if the body is present exactly when it should be shown. Removing one also
  // returns false, so callers can set up new bodies on true.
  if (SelfIsShow() == static_cast<bool>(_body)) return false;
  if (_body) {
    std::exchange(_body, nullptr)->Host().Destroy();
    return false;
  }
  const Ref<Object> body = Templates::instance().Create("body_" + ResId(), Host());
  if (!body) return false;
  _body = body->Get<LandItemBody>();
  _body->_setSceneResponseItem = this;
  return true;
}

Ref<Animator> LandItem::TAnimator() const { return (_body ? _body->Host() : Host()).Get<Animator>(); }

void LandItem::Trigger(const char* parameter) const {
  if (const Ref<Animator> animator = TAnimator()) animator->SetTrigger(parameter);
}

void LandItem::OnTriggerEnter(Collider& mine, Collider& other) {
  if (!_isDead) SceneResponseItem::OnTriggerEnter(mine, other);
}

void LandItem::OnCollisionEnter(const Contact& contact) {
  if (!_isDead) SceneResponseItem::OnCollisionEnter(contact);
}

void LandItem::SetIntBlood(float value) {
  // With a limit of 10, a value of 15 becomes 10 and -3 becomes 0.
  _intBlood = std::max(std::min(value, _intBloodCopy), 0.f);
  if (_intBlood <= 0 && !_isDead) OnDead();
}

void LandItem::OnAttack(float deltaBlood, bool isSpeicalAttack) {
  SetIntBlood(_intBlood - deltaBlood * (isSpeicalAttack ? 2.f : 1.f));
  // A deadly blow doesn't trigger the animation for being hit.
  if (!_isDead) Trigger("beAttacked");
}

void LandItem::BeStruck(const HI_Tool& tool) {
  OnAttack(tool.BaseDamage(), Random::Real() < tool.BlastRatio());
}

void LandItem::Refuse(const Object& tool, std::string_view why) {
  if (const Ref<HI_Tool> held =
          ToolOf<HI_Liandao, HI_Chutou, HI_Tieqiu, HI_Futou, HI_Gaozi, HI_DaBanShou, HI_DianZuan>(tool))
    held->_whyInVain = why;
}

void LandItem::OnDead() {
  // The flag is set before anything else happens, so a handler below that harms the item again
  // can't make it die twice.
  if (std::exchange(_isDead, true)) return;
  // The object outlives the calls below, so the block and the listeners can still read its
  // position.
  Sequence().Wait(_deadWaitTime).Call(this, [this] { Resources().DestoryInstanceObj(Host()); });
  // The block lowers its plant number before the message goes out, so listeners already find the
  // cell free.
  if (const Ref<FarmLandBlock> block = Host().GetAbove<FarmLandBlock>()) block->OnLandItemDead(this);
  Send(MESSAGE_TYPE::ON_LANDITEM_DEAD, {Ref<Object>(Host())});
  _landItemDeadEvent();
}

void LandItem::PostCleared(const char* message) const { Send(message, {Host().Position()}); }

Json LandItem::ArchiveSave() {
  Json record = SceneResponseItem::ArchiveSave();
  record["self_child_items"] = Json::MakeArray();  // each new body makes its leaves and fruit
  return record;
}

void LandItem::DescribeSave(SaveFields fields) {
  SceneResponseItem::DescribeSave(fields);
  fields("int_blood", _intBlood);
  fields("is_dead", _isDead);
}

void LandItem::Describe(Fields& fields) {
  SceneResponseItem::Describe(fields);
  FIELDS(_intBlood, _deadWaitTime, _placeNeedRotation);
}

}  // namespace seaside
