/*
 * Makes wild animals flee, get angry, bite hooks, hide in sand and leave their item when they die.
 * The sensor and hits set alert and hate, OnFrame lets both run out, and Speed depends on them.
 * OnResponse sorts whatever touches the animal: weapons go through Suffer, a fishing hook through
 * StartBite. Birds turn alert into flight, sand creatures add a link to a pile that both sides
 * must keep in step, and AttackObj carries harm the other way, from the animal to a Pawn. Being in
 * a tank turns off alert, StartHate, hunting and attacks.
 */
#include "farm/animals/WildAnimalPawn.h"

#include "ai/GoalAgent.h"
#include "characters/Pawn.h"
#include "characters/PawnController.h"
#include "core/CommonOption.h"
#include "core/Game.h"
#include "core/MESSAGE_TYPE.h"
#include "core/MessageDispatcher.h"
#include "engine/animation/Animator.h"
#include "engine/base/Random.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/physics/Body.h"
#include "engine/physics/Collider.h"
#include "engine/scene/Fields.h"
#include "engine/time/Time.h"
#include "farm/WildLandItems.h"
#include "farm/animals/AnimalItemBody.h"
#include "homes/festive/NewYearObjects.h"
#include "items/bags/BegItem.h"
#include "player/tools/HI_Yugan.h"
#include "player/tools/SII_Arrow.h"
#include "ui/CommonUIUtils.h"
#include "world/effects/TimingEffect.h"

namespace seaside {

namespace {

class WildAnimalGoalAgent : public GoalAgent {};

REGISTER_COMPONENT(WildAnimalPawn);
REGISTER_COMPONENT(FishPawn);
REGISTER_COMPONENT(BirdPawn);
REGISTER_COMPONENT(SeaAnimalPawn);
REGISTER_COMPONENT(AttackObj);
REGISTER_COMPONENT(WildAnimalGoalAgent);

constexpr float kPerfectBite = 0.25f, kPoorBite = 0.6f;  // units between the hook and the mouth

}  // namespace

// The names follow the order of the enumerators, so a new value needs its name at the same
// position.
std::vector<const char*> NamesOf(WildAnimalHateType) { return {"NONE", "BE_ATTACKED", "INITIVE"}; }

void WildAnimalPawn::OnGenerateBody() {
  AnimalPawn::OnGenerateBody();
  _dangerousObjs.clear();  // seen by the sensor of the previous body
  // Colour and anger outlive the body, so the new one has to be given both again.
  SetColor(_color);
  SetIsInHate(_isInHate);
}

void WildAnimalPawn::SetColor(Color color) {
  _color = color;
  if (const Ref<SortingGroup> group = TBody() ? TBody()->Host().Get<SortingGroup>() : nullptr)
    group->SetTint(color);
}

std::optional<CommonOption> WildAnimalPawn::GetAnimalOption() {
  if (!_canBeDirectGet || _isInTank || IsDead()) return std::nullopt;
  // The option may be chosen after the animal is gone, so it holds a Ref and tests it instead of
  // using a bare this.
  return CommonOption(AnimalName(), [self = Ref<WildAnimalPawn>(this)] {
    if (self) self->SetIntBlood(0);
  });
}

// Fear and anger

float WildAnimalPawn::Speed() const {
  // Alert and hate together count once: with a ratio of 10, a speed of 2 becomes 20, not 200.
  return AnimalPawn::Speed() * (_isInAlert || _isInHate ? _alertSpeedRatio : 1);
}

void WildAnimalPawn::SetIsInAlert(bool isAlert) {
  // The flag is set before onAlertStatusUpdate, because BirdPawn reads IsInAlert() there to decide
  // whether to fly. Each call also restarts the alert time, so a repeated alarm prolongs the
  // alert.
  _isInAlert = isAlert && !_isInTank;
  if (_isInTank) return;
  onAlertStatusUpdate();
  if (TGoalAgent()) TGoalAgent()->SetBlackBoard("is_in_alert", isAlert);
}

// Changes only the state and its mark. To make anger last, use StartHate, which also sets the
// time; with no time left, OnFrame ends it in the next frame.
void WildAnimalPawn::SetIsInHate(bool isAngry) {
  _isInHate = isAngry;
  if (const Ref<Object> mark = TBody() ? TBody()->Host().Child("body/obj_hate") : nullptr)
    mark->SetActive(isAngry);
}

void WildAnimalPawn::StartHate() {
  if (_isInTank) return;
  SetIsInHate(true);
  _lastHateTime = _setHateTime;
}

void WildAnimalPawn::OnHit() {
  if (_wildAnimalHateType != WildAnimalHateType::NONE) StartHate();
  SetIsInAlert(true);
}

void WildAnimalPawn::OnDetectedNewObj(Ref<Object> obj, bool isAdd) {
  AnimalPawn::OnDetectedNewObj(obj, isAdd);
  std::erase(_dangerousObjs, obj);  // an object that has left is no danger any more
  const Ref<PawnController> person = obj->GetAbove<PawnController>();
  // A person who is idle in both states is ignored, so somebody standing still does not become a
  // danger here.
  if (person && (person->PState() != PawnState::Idle || person->SecondPState() != SecondPawnState::None)) {
    if (isAdd && (!Host().Get<FishPawn>() || person->OwnerPawn()->IsInWater())) _dangerousObjs.push_back(obj);
    if (_wildAnimalHateType == WildAnimalHateType::INITIVE) StartHate();
    if (SeesDanger() || _wildAnimalHateType == WildAnimalHateType::INITIVE) SetIsInAlert(true);
  }
  // This does not go through SeesDanger, so a tool alarms even an animal whose _beAutoAlert is
  // off.
  if (obj->Get<HI_Tool>()) SetIsInAlert(true);
}

void WildAnimalPawn::OnFrame() {
  AnimalPawn::OnFrame();
  if (!_isInAlert && !_isInHate) return;
  const float seconds = Time::instance().Frame();
  // Objects destroyed while in sight leave null entries. If these stayed, the list would never be
  // empty and the alert would never end.
  std::erase(_dangerousObjs, nullptr);
  // The time keeps running while danger is near. If someone leaves after 3 seconds, the 0.5
  // seconds are long over and the alert ends at once, unless the animal is still angry.
  if (_isInAlert && (_alertAccTime += seconds) > _alertMaintainTime && _dangerousObjs.empty() && !_isInHate)
    SetIsInAlert(false);
  if (_isInHate && (_lastHateTime -= seconds) < 0) SetIsInHate(false);
}

// Being hunted

void WildAnimalPawn::OnResponse(Ref<Object> other) {
  // The branches below exclude each other, and the first kind that matches decides what the touch
  // does.
  if (_isInTank || IsDead()) return;
  if (const Ref<HI_Tool> tool = other->Get<HI_Tool>()) {
    tool->OnHitItem(Host());
    Suffer(tool->BaseDamage(), /*showsEffect=*/true);
  } else if (const Ref<SII_Arrow> arrow = other->Get<SII_Arrow>()) {
    // Read before the arrow is destroyed in the next step.
    const int damage = arrow->Damage();
    other->DestroyNow();
    Suffer(static_cast<float>(damage), /*showsEffect=*/false);
  } else if (const Ref<ExplosionObj> explosion = other->Get<ExplosionObj>()) {
    Suffer(explosion->AttackVal(), /*showsEffect=*/true);
  } else if (const Ref<FishingHook> hook = other->GetAbove<FishingHook>();
             hook && hook->CanBite() && !_isInBite) {
    // A body without a "bite_head" child cannot be hooked.
    if (const Ref<Object> mouth = TBody() ? TBody()->Host().Child("bite_head") : nullptr)
      StartBite(*hook, mouth->Position());
  }
}

void WildAnimalPawn::Suffer(float damage, bool showsEffect) {
  // If the attack is not accepted, there is no sound, effect, alarm or anger either.
  if (!BeAttacked(damage, /*isSpecialAttack=*/false)) return;
  PlaySound("hit_monster");
  if (showsEffect) TimingEffect::PlayAt("Effect_Get", Host().Position());
  OnHit();
}

void WildAnimalPawn::StartBite(FishingHook& hook, Vec3 mouth) {
  _thisFishingHook = hook;
  const float miss = Length(hook.Host().Position() - mouth);
  Host().SetPosition(hook.Host().Position());
  TimingEffect::PlayAt(miss < kPerfectBite ? "Effect_Perfect" : "Effect_Touch", Host().Position());
  PlaySound("yugan_touch");
  // The chance of a firm bite falls with the distance from the mouth: 1 up to 0.25 units, 0.75 at
  // 0.425, and 0.5 from 0.6 on.
  if (Random::Chance(1 - 0.5f * Clamp01((miss - kPerfectBite) / (kPoorBite - kPerfectBite)))) {
    SetIsInBite(true);
    if (star_level >= 3) CommonUIUtils::AddQuickMsg("恭喜您！钓上一条大鱼！", 3);
    return;
  }
  CommonUIUtils::AddQuickMsg("脱钩了，对准鱼嘴试试", 3);
  SetIsInAlert(true);
  hook.Host().GetAbove<HI_Yugan>()->OnGetFishObj();
}

void WildAnimalPawn::SetIsInBite(bool isHooked) {
  // Without a stored hook the request counts as false, so StartBite stores the hook before it
  // calls this.
  _isInBite = isHooked && _thisFishingHook;
  if (_isInBite) _thisFishingHook->SetTAnimalPawn(this);
  SetTargetHook(_isInBite ? Ref<Object>(_thisFishingHook->Host()) : nullptr);
}

bool WildAnimalPawn::OnFishingEnd() {
  // Must be set before the blood reaches zero, since OnDead sends it with its message.
  _caughtByFishing = true;
  SetIntBlood(0);
  return true;
}

void WildAnimalPawn::OnDead() {
  // Keeps a second call from giving the item, the ticket and the message again.
  if (IsDead()) return;
  const Vec3 at = Host().Position();
  // With a chance of 0.2, about one catch in five leaves no item. The ticket and the message
  // follow in either case.
  if (Yield::ByBuff({{"kong_jun_yi_hao_I", 0.1f}, {"kong_jun_yi_hao_II", 0.2f}}, 0) > Random::Real())
    CommonUIUtils::AddQuickMsg("由于不良状态影响,猎物从指尖溜走啦~", 3);
  else
    LeaveItem();
  Yield::OfferGatheringTicket(at + Vec3(0, 0.6f), "fishing");
  Send(MESSAGE_TYPE::ON_KILL_WILD_ANIMAL, {at, _caughtByFishing});
  AnimalPawn::OnDead();
}

void WildAnimalPawn::LeaveItem() {
  // Builds a new item on each call, so the normal drop, the bonus and the lucky extra never share
  // one object.
  const auto make = [this] {
    auto item = std::make_shared<BegItem>(ReleventItemId());
    item->_starLevel = star_level;
    return item;
  };
  Yield::DropToPlayer(make(), Host().Position());
  Yield::DropBonus(make(), Host().Position(), Yield::kGathering);
  const float luck = Yield::ByBuff(
      {{"yu_ge_chang_wan_I", 0.1f}, {"yu_ge_chang_wan_II", 0.2f}, {"yu_ge_chang_wan_III", 0.3f}}, 0);
  // A luck of 0.3 gives the extra item in about three cases of ten. A luck of 0 always returns
  // here.
  if (luck <= Random::Real()) return;
  CommonUIUtils::AddItemToPlayer(make());
  CommonUIUtils::AddQuickMsg("<color=yellow>天降惊喜！由于良好的状态，你获得了额外的收获!</color>", 3);
}

void WildAnimalPawn::Describe(Fields& fields) {
  AnimalPawn::Describe(fields);
  FIELDS(_isInTank, _beAutoAlert, _alertMaintainTime, _alertSpeedRatio, _wildAnimalHateType, _setHateTime,
         _canBeDirectGet);
}

// Birds

void BirdPawn::Init() {
  WildAnimalPawn::Init();
  // Has to be read before the first flight, which sets the body's gravity to 0; landing puts this
  // value back.
  _originGravityScale = Host().Get<Body>()->GravityScale();
}

// An alarmed bird flies, but along its ground, so it can land at once.
void BirdPawn::onAlertStatusUpdate() {
  WildAnimalPawn::onAlertStatusUpdate();
  SetIsInFly(IsInAlert());
}

void BirdPawn::SetIsInFly(bool flies) {
  // Every SetIsInAlert outside a tank ends up here, so without this check a repeated alarm would
  // stop the bird and restart its animation.
  if (std::exchange(_isInFly, flies) == flies) return;
  _groundCollider->SetEnabled(!flies);
  Host().Get<Body>()->SetGravityScale(flies ? 0 : _originGravityScale);
  // Without gravity, an old falling speed would go on carrying the bird down.
  Host().Get<Body>()->SetVelocity({});
  if (TBody()) TBody()->CrossFadeInFixedTime(flies ? "fly" : "none", 0.3f, 1);
}

void BirdPawn::Describe(Fields& fields) {
  WildAnimalPawn::Describe(fields);
  FIELDS(_groundCollider);
}

// Creatures of the sand

void SeaAnimalPawn::SetTSandPileItem(Ref<SandPileItem> pile) {
  // All changes of pile go through here, because the animal's pointer, the pile's list and the
  // handler for the pile's end must agree. Null means leaving the sand.
  if (pile == _thisSandPileItem) return;
  if (const Ref<SandPileItem> left = std::exchange(_thisSandPileItem, pile)) {
    // If the handler stayed, the end of the old pile would later drive the animal out of its new
    // one.
    left->_landItemDeadEvent.RemoveAll(this);
    std::erase(left->_allSeaAnimals, Ref<SeaAnimalPawn>(this));
  }
  if (pile) {
    pile->_landItemDeadEvent.Add(this, [this] { SetTSandPileItem(nullptr); });
    pile->_allSeaAnimals.push_back(this);
    stopMovement();
  } else if (SeesDanger()) {
    SetIsInAlert(true);
  }
}

void SeaAnimalPawn::OnDetectedNewObj(Ref<Object> obj, bool isAdd) {
  WildAnimalPawn::OnDetectedNewObj(obj, isAdd);
  const Ref<SandPileItem> pile = obj->GetAbove<SandPileItem>();
  if (!pile) return;
  // Erasing first serves both cases: a pile that left is gone, and one sensed again is still
  // listed only once.
  std::erase(_detectedObjList, Ref<Object>(pile->Host()));
  if (isAdd)
    _detectedObjList.push_back(pile->Host());
  else if (pile == _thisSandPileItem)
    SetTSandPileItem(nullptr);
}

void SeaAnimalPawn::OnFrame() {
  WildAnimalPawn::OnFrame();
  if (!SelfIsShow() || IsDead()) return;
  const auto distance = [this](const SandPileItem& pile) {
    return Length(pile.Host().Position() - Host().Position());
  };
  if (IsInSand()) {
    // A hidden animal that is more than 0.1 units from its pile loses its cover. While hidden, it
    // neither looks for piles nor reaches the alarm below.
    if (distance(*_thisSandPileItem) > 0.1f) SetTSandPileItem(nullptr);
    return;
  }
  for (const Ref<Object>& seen : _detectedObjList) {
    const Ref<SandPileItem> pile = seen ? seen->Get<SandPileItem>() : nullptr;
    if (!pile || pile->IsDead()) continue;
    // Only the first living pile in the list is tried in a frame, even if it is too far away.
    // Within 0.5 units the animal enters with a chance of about 0.7 per frame.
    if (distance(*pile) < 0.5f && Random::Real() > 0.3f) SetTSandPileItem(pile);
    break;
  }
  if (SeesDanger() && !IsInAlert()) SetIsInAlert(true);
}

void SeaAnimalPawn::OnDead() {
  WildAnimalPawn::OnDead();
  // Takes the dead animal off the pile's list and removes its handler there.
  SetTSandPileItem(nullptr);
}

void AttackObj::OnTriggerEnter(Collider&, Collider& other) {
  const Ref<WildAnimalPawn> animal = Host().GetAbove<WildAnimalPawn>();
  // An AttackObj with no wild animal above it still hurts.
  if (animal && (animal->_isInTank || animal->IsDead())) return;
  // The collider may sit on a child of the victim, so the parent is tried as well. The damage is
  // passed as a negative number: an _attackVal of 1 arrives as -1.
  for (const Ref<Object>& touched : {Ref<Object>(other.Host()), other.Host().Parent()})
    if (const Ref<Pawn> victim = touched ? touched->Get<Pawn>() : nullptr)
      victim->BeAttacked(Host(), static_cast<float>(-_attackVal));
}

void AttackObj::Describe(Fields& fields) { FIELDS(_attackVal); }

}  // namespace seaside
