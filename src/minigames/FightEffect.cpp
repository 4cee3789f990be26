/*
 * Turns the type and the value of an effect into the field that CardPlayer applies later and into
 * the animations and the picture that go with it. Nothing is applied to a side here.
 */
#include "minigames/FightEffect.h"

#include "minigames/CardPlayer.h"

namespace seaside {

// The names follow the order of FightState, so a new state needs its name at the same place.
std::vector<const char*> NamesOf(FightState) {
  return {"WAIT_TO_BEGIN", "FIGHT_BEGINING", "ROUND_BEGINING", "ROLE_BEGINING", "ROLE_USE_CARD",
          "ROLE_END",      "ROUND_ENDING",   "FIGHT_ENDING",   "NONE"};
}

FightEffect::FightEffect(CardPlayer* fromPlayer, CardPlayer& toPlayer, FightEffectType type, int value,
                         std::string buffId)
    : _fromPlayer(fromPlayer), _toPlayer(&toPlayer), _fightEffectType(type), _buff_id(std::move(buffId)) {
  to_role_effect_id = "CardEffect_Leaf";
  switch (type) {
    case FightEffectType::CHANGE_VAL:
      from_role_animation_trigger_id = "IsCardAttack";
      [[fallthrough]];
    case FightEffectType::BUFF_CHANGE_VAL:
      _change_val_toPlayer = value;
      // IsStrike reads the change assigned just above, so the order matters. A value of -4 gives a
      // scratch, while 4 or 0 keeps the leaf.
      if (IsStrike()) to_role_effect_id = "CardEffect_Scratch";
      to_role_animation_trigger_id = IsStrike() ? "IsCardBeAttacked" : "IsCardBeHured";
      break;
    case FightEffectType::DEFENSE_VAL:
      _change_defenseval_toPlayer = value;
      to_role_effect_id = "CardEffect_Shield";
      [[fallthrough]];
    case FightEffectType::JUST_SHOW:
      from_role_animation_trigger_id = "IsCardThink";
      break;
    case FightEffectType::INITIVE_ADD_BUFF:
      from_role_animation_trigger_id = _fromPlayer == _toPlayer ? "IsCardThink" : "IsCardTrick";
      [[fallthrough]];
    case FightEffectType::PASSITIVE_ADD_BUFF:
      _buffRound = value;
      // The member is checked because the parameter has been moved from.
      if (CardBuff::IsBad(_buff_id)) to_role_effect_id = "CardEffect_Chaos";
      break;
  }
}

}  // namespace seaside
