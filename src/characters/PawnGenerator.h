#pragma once
#include "core/Singleton.h"

namespace seaside {

// Makes the townspeople at the start of a game.
class PawnGenerator : public SingletonManager<PawnGenerator> {
 public:
  void GenAllPawn() {}
  void SolveItemInteractData() {}
};

}  // namespace seaside
