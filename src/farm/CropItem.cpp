/*
 * Turns tool blows and the harvest option into dropped items and other rewards. Both ways meet in
 * Harvest, which drops the items first and then lets OnReward use up one harvest and set the
 * growth back. A shovel goes through OnEradication instead, which can drop items but gives none of
 * the other rewards. A SmallBambooItem puts a bamboo in its own place when it ripens on a land
 * block.
 */
#include "farm/CropItem.h"

#include "characters/state/PlayerState.h"
#include "core/CommonOption.h"
#include "core/Game.h"
#include "core/MESSAGE_TYPE.h"
#include "core/resources/ResourceManager.h"
#include "dialog/FateManager.h"
#include "engine/base/Random.h"
#include "engine/scene/Fields.h"
#include "farm/FarmLandBlock.h"
#include "items/bags/BegItem.h"
#include "player/growth/PeopleSkillDataManager.h"
#include "player/tools/HI_DianZuan.h"
#include "player/tools/HandTools.h"
#include "world/effects/TimingEffect.h"

namespace seaside {

namespace {
REGISTER_COMPONENT(CropItem);
REGISTER_COMPONENT(SmallBambooItem);
const Vec3 kAboveGround(0, 0.6f);
}  // namespace

std::optional<CommonOption> CropItem::GetPlantItemOption() {
  if (!IsRipe() || IsDead()) return std::nullopt;
  // The plant may be gone when the option is chosen, so the Ref is tested then, and Harvest checks
  // the ripeness again.
  return CommonOption("收获", [crop = Ref<CropItem>(this)] {
    if (crop) crop->Harvest();
  });
}

void CropItem::OnResponse(Ref<Object> enterObj, Vec3 collisionPoint) {
  PlantItem::OnResponse(enterObj, collisionPoint);
  if (const Ref<HI_Tool> tool = ToolOf<HI_Chutou, HI_Liandao, HI_DianZuan>(*enterObj)) {
    // The blow is left for the weed beside it, and the hoe's for the ground.
    if (!IsRipe() && enterObj->Get<HI_Chutou>()) return;
    if (!IsRipe()) return Refuse(*enterObj, "还没长成，再等等吧");
    tool->OnHitItem();
    Harvest();
    if (const Ref<FarmLandBlock> block = Host().GetAbove<FarmLandBlock>())
      block->OnResponse(enterObj, collisionPoint);
  } else if (const Ref<HI_Tool> shovel = ToolOf<HI_Tieqiu>(*enterObj)) {
    shovel->OnHitItem();
    OnEradication();
    SetIntBlood(0);
    PlaySound("removing_weed", 1);
  } else {
    Refuse(*enterObj, "草、庄稼和珊瑚要用镰刀割。QuickMart的工具售货机有卖");
  }
}

void CropItem::Harvest() {
  if (!IsRipe() || IsDead()) return;
  GenRewardItems();
  OnReward();
  PlaySound("removing_weed", 1);
}

// A ripeness of 0.5 gives the same draw as a harvest; 0.4 or less gives nothing.
void CropItem::OnEradication() {
  if (Ripe() > 0.4f) GenRewardItems();
}

void CropItem::GenRewardItems(std::optional<Vec3> dropPosition) {
  const auto drop = [&](const RipeRewardConfig& row) {
    const auto item = std::make_shared<BegItem>(row.itemId);
    // Each item has its own draw, so one harvest can mix stars. With a ratio of 0.3, a draw of 0.2
    // gives 3 stars, 0.5 gives 2 (0.25 is below 0.3) and 0.7 gives 1 (0.35 isn't). Seeds are given
    // no level here.
    const float draw = Random::Real();
    if (!item->CheckHasTag("seed"))
      item->_starLevel = draw < NutritionRatio() ? 3 : draw * 0.5f < NutritionRatio() ? 2 : 1;
    Yield::Drop(item, dropPosition.value_or(Host().Position()) + kAboveGround, Yield::kFarming);
  };
  for (const RipeRewardConfig& row : _ripeRewardConfigList)
    for (int left = Yield::Draw(row, Yield::CropLuck()); left > 0; --left) drop(row);
}

// With 3 harvests left, the count falls to 2 and the plant goes on from a lower ripeness; with 1
// left, it falls to 0 and the health is set to 0 too.
void CropItem::OnReward() {
  --_lastRewardCount;
  SetRipe(Ripe() - ShareOfGrowth(static_cast<float>(_rewardDeleteHour)));
  if (_lastRewardCount < 1) SetIntBlood(0);
  if (_isOwningByPlayer) Story().AddAchievementCount("farm_reward_count", 1);
  PeopleSkillDataManager::instance->AddRedExp(10, /*exclude_ratio=*/false);
  PeopleSkillDataManager::instance->AddGreenExp(10, /*exclude_ratio=*/false);
  Player()->ChangeHappinessVal(0.8f, /*playEffect=*/false, /*playStepEffect=*/true);
  PostCleared(MESSAGE_TYPE::ON_CLEAR_CORP);
  Yield::OfferFarmingTicket(DropPoint());
}

void CropItem::OnDead() {
  PlantItem::OnDead();
  TimingEffect::PlayAt("RemoveWeedVfx", Host().Position());
}

void CropItem::SetMoistVal(float value) {
  PlantItem::SetMoistVal(value);
  UpdateNeedWaterEffectObj();
}

// Without a body the water sign can't be updated, so a change of moisture before this point is
// shown only now.
void CropItem::OnGenerateBody() {
  PlantItem::OnGenerateBody();
  UpdateNeedWaterEffectObj();
}

void CropItem::UpdateNeedWaterEffectObj() {
  if (_isOwningByPlayer && TBody()) TBody()->ShowNeedWater(MoistVal() < 0.1f);
}

void CropItem::DescribeSave(SaveFields fields) {
  PlantItem::DescribeSave(fields);
  fields("last_reward_count", _lastRewardCount, 0);
  fields("reward_delete_hour", _rewardDeleteHour);
}

void CropItem::Describe(Fields& fields) {
  PlantItem::Describe(fields);
  FIELDS(_lastRewardCount, _rewardDeleteHour);
}

void SmallBambooItem::OnRipe() {
  const Ref<FarmLandBlock> block = Host().GetAbove<FarmLandBlock>();
  if (!block || IsDead()) return;
  const Ref<PlantItem> bamboo = Resources().InstanceObj("tree_zhuzi", Host().Parent())->Get<PlantItem>();
  bamboo->Host().SetPosition(Host().Position());
  bamboo->Init();
  // The owner is handed on before the block takes the bamboo in.
  bamboo->_isOwningByPlayer = _isOwningByPlayer;
  block->OnNewLandItemPlacedFinished(bamboo, /*needModifyPos=*/true, /*need_random_scale=*/true,
                                     /*fromPlayerPlace=*/false);
  SetIntBlood(0);
}

}  // namespace seaside
