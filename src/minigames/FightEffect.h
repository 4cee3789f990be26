#pragma once
#include <functional>
#include <string>
#include <vector>

namespace seaside {

class CardPlayer;

enum class FightState {
  WAIT_TO_BEGIN,
  FIGHT_BEGINING,
  ROUND_BEGINING,
  ROLE_BEGINING,  // the beginning of a side's turn
  ROLE_USE_CARD,
  ROLE_END,
  ROUND_ENDING,
  FIGHT_ENDING,
  NONE
};
std::vector<const char*> NamesOf(FightState);

enum class FightEffectType {
  CHANGE_VAL,  // an attack or a healing
  DEFENSE_VAL,
  BUFF_CHANGE_VAL,     // an attack by a buff
  INITIVE_ADD_BUFF,    // the main buff of a card
  PASSITIVE_ADD_BUFF,  // an additional buff
  JUST_SHOW
};
enum class EffectState { WAIT_TO_PLAY, PLAYING, FINISHED };

// An effect that a card or a buff has on a side. The fight shows the effects one after another, and applies
// each at the end of its animation.
struct FightEffect {
  using SolveEffectFunc = std::function<void(FightEffect&)>;

  // The value is the change of sense or shield, or the number of rounds of the buff.
  FightEffect(CardPlayer* fromPlayer, CardPlayer& toPlayer, FightEffectType type, int value,
              std::string buffId = "");
  bool IsStrike() const { return _change_val_toPlayer < 0; }

  CardPlayer* _fromPlayer;  // null if it comes from neither side
  CardPlayer* _toPlayer;
  FightEffectType _fightEffectType;
  EffectState _state = EffectState::WAIT_TO_PLAY;

  int _change_val_toPlayer = 0, _change_defenseval_toPlayer = 0;
  bool _isIgnoreDefense = false;
  std::string _buff_id;
  int _buffRound = 0;
  SolveEffectFunc _preSolveEffectFunc;  // runs before the effect is shown

  std::string from_role_animation_trigger_id, to_role_animation_trigger_id, to_role_effect_id;
  std::string card_id;  // the card whose name is shown during the effect
};

}  // namespace seaside
