/*
 * Decides how wild things on the land are cleared and what they give. Each OnResponse picks out
 * the tools or explosions that work on its object, turns them into damage and refuses the rest
 * with a hint. When weeds and stones die, their OnDead gathers the rewards and posts what was
 * cleared. TrashItem takes another path: OnGet exchanges the player's energy for the item.
 */
#include "farm/WildLandItems.h"

#include "characters/state/PlayerState.h"
#include "core/Game.h"
#include "core/MESSAGE_TYPE.h"
#include "engine/base/Random.h"
#include "engine/scene/Fields.h"
#include "homes/festive/NewYearObjects.h"
#include "items/bags/BegItem.h"
#include "player/tools/HI_DianZuan.h"
#include "player/tools/HandTools.h"
#include "ui/CommonUIUtils.h"
#include "world/effects/TimingEffect.h"

namespace seaside {

namespace {

REGISTER_COMPONENT(WeedItem);
REGISTER_COMPONENT(LandStone);
REGISTER_COMPONENT(StoneLandItem);
REGISTER_COMPONENT(SandPileItem);
REGISTER_COMPONENT(TrashItem);

void ShowOneChild(const Ref<Object>& looks) {
  if (!looks) return;
  // Without children the loop below has nothing to do, whatever number is drawn.
  const int shown = Random::Int(0, static_cast<int>(looks->Children().size()));
  for (Object* look : looks->Children()) look->SetActive(look->SiblingIndex() == shown);
}

}  // namespace

void WeedItem::OnResponse(Ref<Object> enterObj, Vec3 collisionPoint) {
  PlantItem::OnResponse(enterObj, collisionPoint);
  if (const Ref<HI_Tool> tool =
          ToolOf<HI_Liandao, HI_Chutou, HI_Tieqiu, HI_Futou, HI_DaBanShou, HI_DianZuan>(*enterObj)) {
    tool->OnHitItem();
    // Every tool listed above does 1 damage, except HI_DianZuan, which does its own base damage.
    OnAttack(enterObj->Get<HI_DianZuan>() ? tool->BaseDamage() : 1, /*isSpeicalAttack=*/false);
  } else if (enterObj->Get<ExplosionObj>()) {
    OnAttack(2, /*isSpeicalAttack=*/false);
  } else {
    return Refuse(*enterObj, "草、庄稼和珊瑚要用镰刀割。QuickMart的工具售货机有卖");
  }
  PlaySound("removing_weed", 1);
}

void WeedItem::OnDead() {
  PlantItem::OnDead();
  // Gathers once for each stage reached, so a weed at stage 2 gives three rounds.
  for (int stage = 0; stage <= ThisIndex(); ++stage) Yield::Gather(_ripeRewardConfigList, DropPoint());
  TimingEffect::PlayAt("RemoveWeedVfx", Host().Position());
  Yield::OfferGatheringTicket(DropPoint(), "gathering");
  PostCleared(MESSAGE_TYPE::ON_CLEAR_WEED);
}

void LandStone::OnResponse(Ref<Object> enterObj, Vec3) {
  if (const Ref<HI_Tool> tool = ToolOf<HI_Gaozi, HI_DaBanShou, HI_DianZuan>(*enterObj)) {
    BeStruck(*tool);
    OnStruck();
    tool->OnHitItem();
  } else if (const Ref<ExplosionObj> explosion = enterObj->Get<ExplosionObj>()) {
    // The explosion's own attack value counts here, whereas weeds take a fixed 2.
    OnAttack(explosion->AttackVal(), /*isSpeicalAttack=*/false);
    OnStruck();
  } else {
    Refuse(*enterObj, "石头要用十字镐敲。QuickMart的工具售货机有卖");
  }
}

void StoneLandItem::OnStruck() { PlaySound("crushing_rock"); }

void StoneLandItem::UpdateSelfIsShowStatus() {
  // The look is drawn only when UpdateBody returns true, so other status updates don't change the
  // stone's appearance.
  if (UpdateBody()) ShowOneChild(TBody()->Host().Child("body"));
}

float StoneLandItem::GetRewardRatio() {
  return Yield::ByBuff({{"xin_yun_kuang_gong_I", 1.1f},
                        {"xin_yun_kuang_gong_II", 1.2f},
                        {"xin_yun_kuang_gong_III", 1.3f},
                        {"dao_mei_kuang_gong_I", 0.9f},
                        {"dao_mei_kuang_gong_II", 0.8f}},
                       1);
}

void StoneLandItem::OnDead() {
  LandItem::OnDead();
  Trigger("IsDead");
  Yield::Gather(_allRewardConfigList, DropPoint(), GetRewardRatio());
  Yield::OfferGatheringTicket(DropPoint(), "mining");
  PostCleared(MESSAGE_TYPE::ON_CLEAR_STONE);
}

void StoneLandItem::Describe(Fields& fields) {
  LandItem::Describe(fields);
  FIELDS(_allRewardConfigList);
}

void SandPileItem::InitFunc() {
  LandItem::InitFunc();
  ShowOneChild(Host().Child("sprite_list"));
}

void SandPileItem::OnResponse(Ref<Object> enterObj, Vec3) {
  const Ref<HI_Tool> shovel = ToolOf<HI_Tieqiu>(*enterObj);
  if (!shovel) return Refuse(*enterObj, "沙堆要用铁锹挖。QuickMart的工具售货机有卖");
  shovel->OnHitItem();
  // One dig is enough: the blood goes straight to 0, whatever the shovel's damage is.
  SetIntBlood(0);
  Trigger("beAttacked");
}

void TrashItem::OnStart() { ShowOneChild(Host().Child("sprite_list")); }

bool TrashItem::OnGet() {
  ManProperty& energy = Player()->_val_energy;
  // Having exactly the needed energy is enough. A refusal comes before anything is spent, so the
  // trash stays and can be tried again.
  if (energy.ThisVal() < _needEnergy) {
    CommonUIUtils::AddQuickMsg("精力不足", 3);
    return false;
  }
  energy.AddVal(-_needEnergy);
  // The item is dropped at the trash's position, so this has to happen before the host is
  // destroyed.
  Yield::DropToPlayer(std::make_shared<BegItem>(_trashItemId), Host().Position());
  Host().DestroyNow();
  return true;
}

void TrashItem::Describe(Fields& fields) { FIELDS(_trashItemId, _needEnergy); }

}  // namespace seaside
