#include "player/tools/HI_Yugan.h"

#include "characters/Pawn.h"
#include "core/Game.h"
#include "dialog/FateManager.h"
#include "engine/base/Numbers.h"
#include "engine/draw/LineRenderer.h"
#include "engine/scene/Fields.h"
#include "engine/time/Time.h"
#include "farm/animals/FishContainer.h"
#include "farm/animals/WildAnimalPawn.h"
#include "items/bags/BegItem.h"
#include "player/NCamera.h"
#include "player/PlayerController.h"
#include "ui/CommonUIUtils.h"
#include "world/AnimalActiveSpace.h"
#include "world/BaseSceneManager.h"

#include <numbers>
#include <utility>

namespace seaside {

namespace {

REGISTER_COMPONENT(HI_Yugan);
REGISTER_COMPONENT(FishingHook);

constexpr const char* kHasCaughtFish = "has_caught_fish";  // until then the player is told how
// The camera shows the angler and the water below.
constexpr float kViewBelowRod = 1.4f, kViewSize = 3.2f;

}  // namespace

bool FishingHook::CanBite() const {
  const Ref<HI_Yugan> rod = Host().GetAbove<HI_Yugan>();
  return !_animalPawn && rod && rod->TFishingStatus() == HI_Yugan::TRANSFER;
}

void FishingHook::SetTAnimalPawn(Ref<WildAnimalPawn> animal) {
  _animalPawn = animal;
  if (animal) Host().GetAbove<HI_Yugan>()->OnGetFishObj();
}

void HI_Yugan::OnHand(Ref<Object> root, Ref<PawnController> ownerPawn) {
  HI_Tool::OnHand(root, ownerPawn);
  if (!_ownerPawn) return;
  _ownerPawn->SetLockIsLeft(true);
  ReInitilizeHook();
  const Ref<PlayerController> player = OwnerPlayer();
  if (!player) return;
  preAutoNormalSpeedUp = player->AutoInputNormalSpeedUp();
  player->SetAutoInputNormalSpeedUp(false);
  player->SetCantMoveOrJump(false);
}

void HI_Yugan::OnUnHanded(Ref<Object> root, Ref<PawnController> ownerPawn) {
  const Ref<PlayerController> player = OwnerPlayer();
  HI_Tool::OnUnHanded(root, ownerPawn);
  if (const Ref<WildAnimalPawn> hooked = _hook->TAnimalPawn()) hooked->SetIsInBite(false);
  _hook->SetTAnimalPawn(nullptr);
  if (!root || !ownerPawn) return;
  ownerPawn->SetLockIsLeft(false);
  if (!player) return;
  LookAtWater(false);
  player->SetCantMoveOrJump(false);
  player->SetAutoInputNormalSpeedUp(preAutoNormalSpeedUp);
}

void HI_Yugan::ReInitilizeHook() {
  _this_angle_ratio = _this_length_ratio = 0;
  _fishingStatus = READY;
}

Box HI_Yugan::Reach() const {
  const Vec2 tip = _hook_origin->Position();
  const float toSide = _max_radius * std::cos(_start_angle * std::numbers::pi_v<float> / 180);
  return {tip - Vec2(toSide, _max_radius), tip + Vec2(toSide, 0)};
}

void HI_Yugan::InvokeFish() {
  if (_fishingStatus != READY) return;
  _fishingStatus = TRANSFER;
  SetIsInToolAction(true);
  if (_begItem) --_begItem->_lastDurability;
  if (const Ref<PlayerController> player = OwnerPlayer()) player->SetCantMoveOrJump(true);
}

void HI_Yugan::OnGetFishObj() {
  if (_fishingStatus != TRANSFER) return;
  _fishingStatus = PUT;
  SetIsInToolAction(false);
}

void HI_Yugan::OnAutoPut() {
  _this_length_ratio = 1;
  _fishingStatus = PUT;
  SetIsInToolAction(false);
  if (!OwnerPlayer() || IsInFishWater()) return;
  CommonUIUtils::AddQuickMsgInDeltaTime(_isAtWater ? "鱼钩没落进水里，等它摆向水面再放线"
                                        : HasFishNear(_hook->Host().Position(), _max_radius)
                                            ? "离鱼还有点远，走近几步再放线"
                                            : "这里没有鱼，找片看得见鱼的水吧");
}

bool HI_Yugan::HasFishNear(Vec2 point, float reach) const {
  const Ref<BaseScene> place = BaseSceneManager::instance->GetMainPlayerScene();
  if (!place || !_ownerPawn || _ownerPawn->OwnerPawn()->IsHeadInWater()) return false;  // divers can't fish
  for (const Ref<FishContainer>& fish : place->Host().AllBelow<FishContainer>())
    if (const Ref<AnimalActiveSpace> water = fish->Host().Get<AnimalActiveSpace>();
        water && Length(water->GetPointInSpaceRange(point) - point) < reach)
      return true;
  return false;
}

bool HI_Yugan::IsInFishWater() const {
  const Vec2 start = _hook_origin->Position(), way = Vec2(_hook->Host().Position()) - start;
  for (int i = 0; i <= 20; ++i)
    if (HasFishNear(start + way * (static_cast<float>(i) / 20), 0.1f)) return true;
  return false;
}

void HI_Yugan::onGet() {
  const Ref<PlayerController> player = OwnerPlayer();
  if (const Ref<WildAnimalPawn> hooked = _hook->TAnimalPawn()) {
    if (player) Story().AddMark(kHasCaughtFish);
    hooked->OnFishingEnd();
  }
  _hook->SetTAnimalPawn(nullptr);
  _this_length_ratio = 0;
  _fishingStatus = READY;
  if (player) player->SetCantMoveOrJump(false);
}

void HI_Yugan::LookAtWater(bool isThere) {
  if (std::exchange(_isAtWater, isThere) == isThere) return;
  if (!isThere) return NCamera::instance->EndFocus();
  NCamera::instance->BeginFocus(Host().Position() - Vec3(0, kViewBelowRod), kViewSize);
  if (!Story().HasMark(kHasCaughtFish))
    CommonUIUtils::AddQuickMsgInDeltaTime("鱼钩会来回摆动，对准水里的鱼时再放线{Action:（*）}", 6);
}

void HI_Yugan::OnFrame() {
  const float seconds = Time::instance().Frame();
  if (OwnerPlayer() && (_secondsToLook -= seconds) <= 0) {
    _secondsToLook = 0.5f;  // it searches the whole place
    LookAtWater(HasFishNear(_hook_origin->Position(), _max_radius));
  }
  switch (_fishingStatus) {
    case READY:
      _this_angle_ratio = std::fmod(_this_angle_ratio + seconds * _swing_speed, 2.f);
      break;
    case TRANSFER:
      _this_length_ratio += seconds * _put_speed;
      if (_this_length_ratio >= 1) OnAutoPut();
      break;
    case PUT:
      _this_length_ratio -= seconds * _put_speed;
      if (_this_length_ratio <= 0) onGet();
  }
  PlaceHook();
}

void HI_Yugan::PlaceHook() {
  const float degrees = Lerp(_start_angle, _end_angle, 1 - std::abs(_this_angle_ratio - 1));
  const float angle = degrees * std::numbers::pi_v<float> / 180;
  const Vec2 at = Vec2{std::cos(angle), std::sin(angle)} * Lerp(_min_radius, _max_radius, _this_length_ratio);
  _hook->Host().SetLocalPosition(Vec3(at));
  _hook->Host().SetLocalRotation(degrees + 90);
  if (const Ref<LineRenderer> line = _hook_origin->Get<LineRenderer>()) line->SetPoints({{}, at});
}

void HI_Yugan::Describe(Fields& fields) {
  HI_Tool::Describe(fields);
  FIELDS(_hook_origin, _hook, _swing_speed, _put_speed, _min_radius, _max_radius, _start_angle, _end_angle);
  fields.Read("_fishingStatus", [this] { return _fishingStatus; });
}

}  // namespace seaside
