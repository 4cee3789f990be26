#pragma once
#include "minigames/FightEffect.h"

#include <string_view>

namespace seaside {

// The effect of each negotiation buff on the side that has it.
class CardBuffFuncGroup {
 public:
  static bool Has(std::string_view buffId);
  // When a round of it has passed: at the beginning or the end of its holder's turn, or as a round begins.
  static FightState CountsDownIn(std::string_view buffId);
  static void OnSolveFightPack(std::string_view buffId, CardPlayer& holder, FightEffect& pack);
  static void OnNewState(std::string_view buffId, CardPlayer& holder, FightState state);
};

}  // namespace seaside
