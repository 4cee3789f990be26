#include "player/tools/HI_DianZuan.h"

#include "characters/PawnController.h"
#include "engine/animation/Animator.h"
#include "engine/audio/AudioSource.h"
#include "engine/base/Numbers.h"
#include "engine/input/Input.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"
#include "engine/scene/Fields.h"
#include "engine/time/Time.h"
#include "farm/CropItem.h"
#include "farm/TreeItem.h"
#include "farm/WildLandItems.h"
#include "items/bags/BegItem.h"
#include "player/PlayerController.h"
#include "player/input/PhoneTouchManager.h"
#include "ui/CommonUIUtils.h"

#include <algorithm>

namespace seaside {

namespace {

REGISTER_COMPONENT(HI_DianZuan);

bool IsDrillTarget(const Object& thing) {
  return thing.Get<TreeItem>() || thing.Get<CropItem>() || thing.Get<LandStone>() || thing.Get<WeedItem>();
}

}  // namespace

bool HI_DianZuan::IsEnergyUnlimited() const { return _begItem && _begItem->HasUnlimitedDrillEnergy(); }
bool HI_DianZuan::UsesEnergy() const { return _begItem && _begItem->_useDurability && !IsEnergyUnlimited(); }
bool HI_DianZuan::HasEnergy() const { return !UsesEnergy() || _begItem->_lastDurability > 0; }
bool HI_DianZuan::NeedCharge() const {
  return UsesEnergy() && _begItem->_lastDurability < _begItem->_durability;
}

float HI_DianZuan::GetChargeCost(float moneyPerEnergy) const {
  if (!NeedCharge()) return 0;
  const float missing =
      static_cast<float>(_begItem->_durability) - static_cast<float>(_begItem->_lastDurability);
  return std::max(missing * moneyPerEnergy, 0.f);
}

void HI_DianZuan::RechargeFully() {
  if (!_begItem || !_begItem->_useDurability) return;
  _begItem->_lastDurability = _begItem->_durability;
  SetWorkState(false);
}

float HI_DianZuan::GetConfigFloat(std::string_view key, float other) const {
  const float* value = _begItem ? _begItem->_add_property.Find(key) : nullptr;
  return value ? *value : other;
}

float HI_DianZuan::ConfiguredHitInterval() const {
  return std::max(GetConfigFloat(DrillHitIntervalKey, _hitInterval), 0.01f);
}
int HI_DianZuan::ConfiguredEnergyCost() const {
  return std::max(RoundHalfEven(GetConfigFloat(DrillEnergyCostKey, 1)), 1);
}

void HI_DianZuan::OnHand(Ref<Object> root, Ref<PawnController> ownerPawn) {
  HI_Tool::OnHand(root, ownerPawn);
  SetWorkState(false);
  if (!_ownerPawn) return;
  _ownerPawn->_isInUsingBigTool = true;
  if (const Ref<PlayerController> player = OwnerPlayer()) {
    _preAutoNormalSpeedUp = player->AutoInputNormalSpeedUp();
    player->SetAutoInputNormalSpeedUp(false);
    player->SetCantMoveOrJump(false);
  }
}

void HI_DianZuan::OnUnHanded(Ref<Object> root, Ref<PawnController> ownerPawn) {
  SetWorkState(false);
  if (_ownerPawn) _ownerPawn->_isInUsingBigTool = false;
  if (const Ref<PlayerController> player = OwnerPlayer()) {
    player->SetCantMoveOrJump(false);
    player->SetAutoInputNormalSpeedUp(_preAutoNormalSpeedUp);
  }
  HI_Tool::OnUnHanded(root, ownerPawn);
}

void HI_DianZuan::OnDisable() {
  SetWorkState(false);
  _wasActionHeld = false;
}

void HI_DianZuan::SetWorkState(bool shouldWork) {
  const bool works = shouldWork && HasEnergy();
  if (works == _isWorking) return;
  _isWorking = works;
  _isFined = false;
  if (_workAnimator) _workAnimator->SetBool("is_play", works);
  if (_workAudio) _workAudio->SetPlaying(works);
  if (works)
    _nextHitTime = Time::instance().Now();
  else if (_contactParticleObj)
    _contactParticleObj->SetActive(false);
}

bool HI_DianZuan::IsActionHeld() const {
  return OwnerPlayer() && !_ownerPawn->LockPlayerInput() &&
         (PhoneTouchManager::instance->GetAxisVal("Action") > 0.01f || Input::instance().Axis("Tool") > 0);
}

void HI_DianZuan::OnFrame() {
  if (!_ownerPawn) return;
  const bool isHeld = IsActionHeld();
  const double now = Time::instance().Now();
  if (isHeld && !HasEnergy() && !_wasActionHeld && now - _lastNoEnergyMsgTime >= _noEnergyMsgCooldown) {
    CommonUIUtils::AddQuickMsg("需要去充电桩充电", 3);
    _lastNoEnergyMsgTime = now;
  }
  SetWorkState(isHeld);
  if (_isWorking) Work();
  _wasActionHeld = isHeld;
}

void HI_DianZuan::Work() {
  const std::vector<Target> targets = TargetsInReach();
  SetShown(_contactParticleObj, !targets.empty());
  const double now = Time::instance().Now();
  if (now < _nextHitTime) return;
  _nextHitTime = now + ConfiguredHitInterval();
  if (UsesEnergy())
    _begItem->_lastDurability = std::max(_begItem->_lastDurability - ConfiguredEnergyCost(), 0);
  if (!HasEnergy()) return SetWorkState(false);
  for (const Target& target : targets)
    if (target.item) target.item->OnResponse(Host(), Vec3(target.point));
}

// Lists each thing once, even if it has several colliders.
std::vector<HI_DianZuan::Target> HI_DianZuan::TargetsInReach() const {
  std::vector<Target> targets;
  const Box reach = _damageDetector->Bounds();
  for (const Ref<Collider>& hit : Physics::instance().InBox(reach.Center(), reach.Size())) {
    const Ref<LandItem> item = hit->Host().GetAbove<LandItem>();
    if (!item || item->IsDead() || !IsDrillTarget(item->Host())) continue;
    const auto isKnown = [&](const Target& target) { return target.item.Get() == item.Get(); };
    if (std::none_of(targets.begin(), targets.end(), isKnown))
      targets.push_back({item, hit->ClosestPoint(Host().Position())});
  }
  return targets;
}

void HI_DianZuan::Describe(Fields& fields) {
  HI_Tool::Describe(fields);
  FIELDS(_hitInterval, _workAnimator, _workAudio, _damageDetector, _contactParticleObj);
}

}  // namespace seaside
