#pragma once
#include "world/ScenePosPair.h"

namespace seaside {

// How a townsperson is at the start of a game.
struct PawnGenData {
  ScenePosPair _pawnInitPos;  // also where one is put back who got lost
};

}  // namespace seaside
