#pragma once
#include "world/ScenePosPair.h"

namespace seaside {

// What a townsperson is made from at the start of each game.
struct PawnGenData {
  ScenePosPair _pawnInitPos;    // where it starts, and comes back to
  bool _archiveLoadPos = true;  // a loaded game finds it where it was
};

}  // namespace seaside
