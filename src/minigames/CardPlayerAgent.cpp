/*
 * Dresses and colours a stage figure after a character's state, then plays the animations, effects
 * and numbers of the fight on it. InitFromPlayer can be called again, since it removes the
 * previous clothes before it adds new ones. Effects and numbers are separate objects placed at
 * chest height, one unit above the figure's position.
 */
#include "minigames/CardPlayerAgent.h"

#include "characters/Pawn.h"
#include "characters/PawnController.h"
#include "characters/equipment/PeopleEquipment.h"
#include "characters/state/PlayerState.h"
#include "core/Game.h"
#include "core/TotalGameManager.h"
#include "core/resources/ResourceManager.h"
#include "engine/animation/Animator.h"
#include "engine/animation/Figure.h"
#include "engine/base/Log.h"
#include "engine/base/Random.h"
#include "engine/scene/Fields.h"
#include "world/effects/WordEffect.h"

#include <utility>

namespace seaside {

namespace {

REGISTER_COMPONENT(CardPlayerAgent);

const Vec3 kChest{0, 1, 0};

}  // namespace

void CardPlayerAgent::InitFromPlayer(Ref<PlayerState> state) {
  // Without a state the figure keeps the look it had.
  if (!state) return Log::Error("CardPlayerAgent.InitFromPlayer 收到空的 PlayerState");
  _animator->Play("idle_card");
  // A missing pawn costs only the walk blend; the clothes and colours below are still set.
  if (state->Controller() && state->Controller()->OwnerPawn())
    _animator->SetFloat("WalkType", state->Controller()->OwnerPawn()->WalkTypeBlend());
  else
    Log::Warning("CardPlayerAgent 初始化时 OwnerPawn 为空, Player=" + state->PlayerNameId());

  // The list is emptied as it is read, so no destroyed piece stays in it when EquipItem fills it
  // again.
  for (const Ref<Object>& piece : std::exchange(_equipments, {}))
    if (piece) piece->DestroyNow();
  for (const Ref<PeopleEquipment>& worn : state->EquipmentList())
    if (worn)
      EquipItem(worn->Host().TemplateId());
    else
      Log::Warning("Player " + state->PlayerNameId() + " EquipmentList 中存在空引用, 已跳过");

  Figure& figure = *Host().GetBelow<Figure>();
  figure.SetColor("hair", state->ThisHairColor());
  figure.SetColor("skin", state->ThisSkinColor());
  figure.RefreshSoon();
}

void CardPlayerAgent::EquipItem(std::string_view itemId) {
  // These pieces end in DestroyNow and are not given back, which fits making them outside the
  // pool.
  const Ref<Object> piece = Resources().InstanceObj(itemId, _root_base_sprites, /*canUsePool=*/false);
  // An item that yields no object is left out, and the remaining clothes still go on.
  if (!piece) return;
  piece->SetLayerBelow(Host().Layer());
  piece->SetLocalPosition({});
  piece->SetLocalScale({1, 1});
  // The piece hangs below the sprite root but is fitted to the bones of this figure, so both roots
  // must be set.
  piece->Get<PeopleEquipment>()->OnEquipEditor(_root_bone);
  _equipments.push_back(piece);
}

void CardPlayerAgent::PlayAnimation(std::string_view trigger) {
  if (!trigger.empty()) _animator->SetTrigger(trigger);
}

void CardPlayerAgent::ShowEffect(std::string_view templateId) {
  const Ref<Object> effect = Resources().InstanceObj(templateId);
  effect->SetPosition(Host().Position() + kChest);
  effect->Get<TimingEffect>()->PlayEffect();
}

void CardPlayerAgent::ShowNumber(int change) {
  const GameDataAssetConfigFile& config = TotalGameManager::instance->GamedataAssetConfigFile();
  const Ref<Object> number = Resources().InstanceObj("NewWordEffect");
  number->SetPosition(Host().Position() + kChest);
  NewWordEffect& effect = *number->Get<NewWordEffect>();
  // A gain of 5 shows "+5", with the sign added by hand. A loss of 3 shows "-3", whose sign comes
  // from the number itself. Zero takes the second path and appears as "0" in the colour of losses.
  if (change > 0) return effect.PlayEffect(WordEffectType::UP, "+" + std::to_string(change), config.col_add);
  effect.PlayEffect(Random::Chance(0.5f) ? WordEffectType::FLOW_LEFT : WordEffectType::FLOW_RIGHT,
                    std::to_string(change), config.col_delete);
}

void CardPlayerAgent::Describe(Fields& fields) { FIELDS(_root_base_sprites, _root_bone, _animator); }

}  // namespace seaside
