#pragma once

namespace seaside {

class Rect;

// A menu stands on the right. At the far end of a room, where most counters are, that is where the player and
// the other one are seen: then it goes to their left. Its pivot is its right edge.
void KeepMenuOffThePlayer(Rect& menu);

}  // namespace seaside
