#pragma once
#include "engine/base/Vector.h"

namespace seaside {

// Walls stop bodies that physics moves. Code that sets a position itself calls FreeWay to stop at walls, too.

// Returns how much of the horizontal movement `way` the body can make before it meets an end wall of the
// place.
float FreeWay(const Box& body, float way);
// The same for one obstacle. An obstacle whose middle lies behind the body doesn't hold it, even if they
// overlap.
float FreeWay(const Box& body, float way, const Box& obstacle);

}  // namespace seaside
