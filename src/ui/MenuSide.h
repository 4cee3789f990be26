#pragma once
#include "engine/base/Vector.h"

namespace seaside {

class PawnController;
class Rect;

// Where a character is on the screen, with the water in which it fishes, in the interface's world units. The
// display fades there.
Box OnScreen(const PawnController& character);

// How far a mark in the world must move sideways so that neither the edges of the screen cut it nor the tasks
// or the options cover it.
float WayIntoView(const Box& mark);

// Places a menu beside the player. Menus stand on the right of the screen, but at the far right end of a
// room, where most counters are, that would cover the player and the other character: then the menu moves to
// their left. The menu's pivot must be its right edge.
void KeepMenuOffThePlayer(Rect& menu);

}  // namespace seaside
