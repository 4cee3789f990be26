/*
 * Lets dust lose its blood to strokes and machines until it is removed. OnResponse turns a broom's
 * hit into BeDamage, and BeDamage ends in SetBlood, which tells the house, schedules the removal
 * and calls OnDead. AnimalDischarge changes two steps of this path: one stroke is enough, and
 * OnDead may give an item.
 */
#include "homes/Dust.h"

#include "characters/state/PlayerState.h"
#include "core/Game.h"
#include "core/resources/ResourceManager.h"
#include "engine/input/Input.h"
#include "engine/scene/Fields.h"
#include "engine/time/Sequence.h"
#include "homes/HouseState.h"
#include "homes/Uses.h"
#include "items/bags/BegItem.h"
#include "player/tools/HandTools.h"
#include "tables/ItemConfig.h"
#include "ui/CommonUIUtils.h"

namespace seaside {

REGISTER_COMPONENT(Dust);
REGISTER_COMPONENT(AnimalDischarge);

std::string Dust::ResId() const { return Host().Get<ResourceTag>()->GetResId(); }

// Inside a house the dust doesn't save itself, because HouseState::ArchiveSave writes it;
// otherwise it would be stored twice.
bool Dust::EnableArchive() const { return _blood > 0 && !Host().GetAbove<HouseState>(); }

void Dust::SetBlood(float blood) {
  if (_blood <= 0) return;  // it is being removed, and gives its item only once
  _blood = blood;
  if (_blood > 0) return;
  // The house drops it from its list now, while the object stays in the scene for another 0.3
  // seconds. Code that searches the scene in that time has to check Blood().
  if (const Ref<HouseState> house = Host().GetAbove<HouseState>()) house->OnDustCleared(this);
  Sequence().Wait(0.3f).Call(this, [this] { Resources().DestoryInstanceObj(Ref<Object>(Host())); });
  OnDead();
}

// A negative change removes dust: strokes of 0.4 leave 0.6, 0.2 and then nothing. The flag is set
// first because OnDead reads it inside SetBlood.
void Dust::BeDamage(float change, bool isByMachine) {
  _lastBeDamageByMachine = isByMachine;
  SetBlood(_blood + change);
}

void Dust::OnResponse(Ref<Object> enterObj, Vec3 collisionPoint) {
  SceneResponseItem::OnResponse(enterObj, collisionPoint);
  const Ref<HI_CleanTool> broom = enterObj->Get<HI_CleanTool>();
  if (!broom) return;
  broom->OnHitItem();
  BeDamage(-SweptBy(*broom), /*isByMachine=*/false);
}

float Dust::SweptBy(const HI_CleanTool& broom) const { return broom.CleanAttackVal(); }

std::string Dust::GetKeyName() { return Input::instance().KeyFor("Tool"); }

const Picture* Dust::GetSprite() { return ItemConfig::GetData(GetReleventItemId())->Sprite(); }

void Dust::Describe(Fields& fields) {
  SceneResponseItem::Describe(fields);
  FIELDS(_blood);
}

void AnimalDischarge::OnDead() {
  // After a machine's work the player gets nothing here.
  if (!_lastBeDamageByMachine)
    CommonUIUtils::AddItemToPlayer(std::make_shared<BegItem>(ResId(), &*Player()), /*isRightDownPop=*/true);
}

}  // namespace seaside
