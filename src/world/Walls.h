#pragma once
#include "engine/base/Vector.h"

namespace seaside {

// Walls stop what is pushed against them. Whoever writes its own place asks here how far it may go.

// The part of a way to the side that the walls at the ends of a place leave free for a body of that size.
float FreeWay(const Box& body, float way);
// The same for a single obstacle. One whose middle lies behind lets the body out, however deep that is in it.
float FreeWay(const Box& body, float way, const Box& obstacle);

}  // namespace seaside
