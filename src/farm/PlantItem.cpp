/*
 * Keeps a plant's ripeness, moisture and fertiliser, and shows the ripeness as one of the body's
 * stage objects. AddRipe turns hours into a share of growth, SetRipe stores it, and
 * updateRipeSprite switches the visible stage and reports a change through OnThisIndexUpdate.
 * Ripeness is kept without a body, so the stage is worked out again whenever a body is generated.
 */
#include "farm/PlantItem.h"

#include "core/Game.h"
#include "core/MESSAGE_TYPE.h"
#include "core/MessageDispatcher.h"
#include "engine/animation/Animator.h"
#include "engine/base/Random.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/scene/Fields.h"
#include "player/tools/HI_Jiaoshuihu.h"
#include "ui/CommonUIUtils.h"
#include "world/objects/CoinItem.h"

namespace seaside {

namespace {
REGISTER_COMPONENT(PlantItem);
constexpr int kFertiliserSeconds = 86400;
constexpr float kFastestGrowth = 2;
}  // namespace

void PlantItem::SetRipe(float value) {
  // Compares the value before clamping, so a ripe plant that grows on to 1.01 gets past this line,
  // is clamped to 1 again and has OnRipe called once more.
  if (value == _ripe) return;
  _ripe = Clamp01(value);
  updateRipeSprite();
  if (_ripe == 1) OnRipe();
}

// For example, 6 hours at a ratio of 1.5 with 72 hours needed add 1.5 * 6 / 72 = 0.125.
void PlantItem::AddRipe(float hours) { SetRipe(_ripe + ShareOfGrowth(_ripeAddRatio * hours)); }

const char* PlantItem::WhyNoFertiliser(bool isForGrowth) const {
  if (isForGrowth && !StillGrows()) return "它已经长成了，用不着催";
  if (!isForGrowth && !HasStars()) return "这种植物用不着肥料";
  if (isForGrowth ? _ripeAddRatio >= kFastestGrowth : _nutritionRatio >= 1) return "肥料已经施足了";
  // Both kinds share one time stamp, so either blocks the other for a day. Its very low starting
  // value lets a new plant take fertiliser at once.
  return GameSeconds() - _lastAddFertTimeStamp < kFertiliserSeconds ? "近一天内已经施过肥" : nullptr;
}

bool PlantItem::TakeFertiliser(bool isForGrowth) {
  if (const char* why = WhyNoFertiliser(isForGrowth)) return CommonUIUtils::Refuse(why);
  _lastAddFertTimeStamp = GameSeconds();
  Sway();
  return true;
}

bool PlantItem::AddNutritionRatio(float val) {
  if (!TakeFertiliser(/*isForGrowth=*/false)) return false;
  _nutritionRatio = Clamp01(_nutritionRatio + val);
  return true;
}

bool PlantItem::AddRipeAddRatio(float val) {
  if (!TakeFertiliser(/*isForGrowth=*/true)) return false;
  // At 1.8, adding 0.5 gives 2 rather than 2.3, and from then on WhyNoFertiliser refuses more.
  _ripeAddRatio = std::clamp(_ripeAddRatio + val, 0.f, kFastestGrowth);
  return true;
}

// Its body

void PlantItem::UpdateSelfIsShowStatus() {
  if (UpdateBody()) OnGenerateBody();
}

void PlantItem::OnGenerateBody() {
  _ripe_obj_list.clear();
  if (const Ref<Object> stages = TBody()->Host().Child("sprite_list"))
    for (Object* stage : stages->Children()) {
      _ripe_obj_list.push_back(stage);
      if (const Ref<SpriteRenderer> sprite = stage->Get<SpriteRenderer>())
        sprite->SetSortingOrder(sprite->SortingOrder() + Random::Int(-3, 3));
    }
  _thisIndex = -1;  // the new body shows no stage yet
  // No stage equals -1, so OnThisIndexUpdate is sure to run for the new body even if the ripeness
  // is unchanged.
  updateRipeSprite();
}

void PlantItem::updateRipeSprite() {
  if (!TBody()) return;
  const int count = static_cast<int>(_ripe_obj_list.size());
  // Truncation keeps the last stage for a ripeness of exactly 1: with four stages, 0.5 gives 1 and
  // 0.99 still gives 2.
  const int stage = Truncate(_ripe * static_cast<float>(std::max(count - 1, 0)));
  for (int i = 0; i < count; ++i) _ripe_obj_list[static_cast<size_t>(i)]->SetActive(i == stage);
  if (std::exchange(_thisIndex, stage) != stage) OnThisIndexUpdate();
}

Ref<Object> PlantItem::Stage() const {
  // An index of -1 turns into a huge number here, so the size check below rejects it too.
  const auto index = static_cast<size_t>(_thisIndex);
  return TBody() && index < _ripe_obj_list.size() ? _ripe_obj_list[index] : nullptr;
}

void PlantItem::Sway() {
  // The qualified call bypasses overrides of TAnimator, such as the one in TreeItem that returns
  // the stage's animator.
  if (const Ref<Animator> animator = LandItem::TAnimator()) animator->SetTrigger("IsTouch");
}

void PlantItem::OnResponse(Ref<Object> enterObj, Vec3) {
  if (enterObj->Get<HI_Tool>()) Sway();  // other things don't make it sway
  if (enterObj->Get<HI_Jiaoshuihu>()) SetMoistVal(1);
}

void PlantItem::OnFlowerpotRemoved(Vec3 dropPosition) {
  if (IsDead() || !_isOwningByPlayer) return;
  if (IsRipe())
    DropYield(dropPosition);
  else
    CoinItem::CreateCoinItem(_OwnBegItemId, dropPosition + Vec3(0, 0.6f), 0.5f);
}

void PlantItem::OnDead() {
  LandItem::OnDead();
  Send(MESSAGE_TYPE::ON_PLANT_ITEM_DEAD, {_OwnBegItemId});
}

void PlantItem::DescribeSave(SaveFields fields) {
  LandItem::DescribeSave(fields);
  fields("ripe", _ripe, 0, 1);
  // ShareOfGrowth divides by this, so it must never be 0.
  fields("ripe_need_hour", _ripeNeedHour, 1);
  fields("not_moist_ratio", _notMoistRatio);
  fields("is_owning_by_player", _isOwningByPlayer);
  fields("moist_val", _moistVal);
  fields("nutrition_ratio", _nutritionRatio, 0, 1);
  fields("ripe_add_ratio", _ripeAddRatio, 0, kFastestGrowth);
}

void PlantItem::ArchiveLoad(const Json& json) {
  LandItem::ArchiveLoad(json);
  SetMoistVal(_moistVal);  // shows whether it needs water
  // Applies the loaded ripeness to a body that already exists. Without one this returns at once,
  // and OnGenerateBody does it later.
  updateRipeSprite();
}

void PlantItem::Describe(Fields& fields) {
  LandItem::Describe(fields);
  FIELDS(_ripe, _ripeNeedHour, _needSpaceRadius, _notMoistRatio, _ripeRewardConfigList);
  fields.Read("MoistVal", [this] { return _moistVal; });
  fields.Read("NutritionRatio", [this] { return _nutritionRatio; });
}

}  // namespace seaside
