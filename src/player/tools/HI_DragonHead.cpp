#include "player/tools/HI_DragonHead.h"

#include "engine/animation/Animator.h"
#include "engine/scene/Object.h"
#include "world/effects/TimingEffect.h"

namespace seaside {

REGISTER_COMPONENT(HI_DragonHead);

void HI_DragonHead::OnBeginAttack() {
  if (const Ref<Animator> animator = Host().GetBelow<Animator>()) animator->SetTrigger("is_attack");
  TimingEffect::PlayAt("Effect_Wave", Host().Position());
}

}  // namespace seaside
