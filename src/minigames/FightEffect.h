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
  ROLE_BEGINING,  // of one side's turn
  ROLE_USE_CARD,
  ROLE_END,
  ROUND_ENDING,
  FIGHT_ENDING,
  NONE
};
std::vector<const char*> NamesOf(FightState);

enum class FightEffectType {
  CHANGE_VAL,  // a strike or a healing
  DEFENSE_VAL,
  BUFF_CHANGE_VAL,     // a strike that a buff makes
  INITIVE_ADD_BUFF,    // what the card is for
  PASSITIVE_ADD_BUFF,  // what comes with it
  JUST_SHOW
};
enum class EffectState { WAIT_TO_PLAY, PLAYING, FINISHED };

// A pack: what a card or a buff sends to a side. The fight shows one after the other, and applies each at the
// end of its show.
struct FightEffect {
  using SolveEffectFunc = std::function<void(FightEffect&)>;

  // The value is the change of sense or shield, or the rounds of the buff.
  FightEffect(CardPlayer* fromPlayer, CardPlayer& toPlayer, FightEffectType type, int value,
              std::string buffId = "");
  bool IsStrike() const { return _change_val_toPlayer < 0; }

  CardPlayer* _fromPlayer;  // may be none
  CardPlayer* _toPlayer;
  FightEffectType _fightEffectType;
  EffectState _state = EffectState::WAIT_TO_PLAY;

  int _change_val_toPlayer = 0, _change_defenseval_toPlayer = 0;
  bool _isIgnoreDefense = false;
  std::string _buff_id;
  int _buffRound = 0;
  SolveEffectFunc _preSolveEffectFunc;  // runs when its turn has come

  std::string from_role_animation_trigger_id, to_role_animation_trigger_id, to_role_effect_id;
  std::string card_id;  // whose name is shown meanwhile
};

}  // namespace seaside
