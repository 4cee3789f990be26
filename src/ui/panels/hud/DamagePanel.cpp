/*
 * Plays the hurt effect: each call fires the animator's trigger and the sound together, and no
 * state is kept between calls.
 */
#include "ui/panels/hud/DamagePanel.h"

#include "core/Game.h"
#include "engine/animation/Animator.h"
#include "engine/scene/Fields.h"

namespace seaside {

REGISTER_COMPONENT(DamagePanel);

void DamagePanel::PlayBloodEffect() {
  _animator->SetTrigger("IsDamage");
  PlaySound("heart_pumb");
}

void DamagePanel::Describe(Fields& fields) {
  UIPanel::Describe(fields);
  FIELDS(_animator);
}

}  // namespace seaside
