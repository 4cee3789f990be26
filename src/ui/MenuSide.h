#pragma once
#include "engine/base/Ref.h"
#include "engine/base/Vector.h"

namespace seaside {

class PawnController;
class PlayerState;
class Rect;

// Where a character is on the screen, with the water in which it fishes, in the interface's world units. The
// display fades there.
Box OnScreen(const PawnController& character);

// How far a mark in the world must move sideways so that neither the edges of the screen cut it nor the tasks
// or the options cover it.
float WayIntoView(const Box& mark);

// Places a menu, whose pivot must be its right edge, on the right of the screen, or left of the player if it
// would cover him there, or whomever he talks with.
void KeepMenuOffTalkers(Rect& menu, const Ref<PlayerState>& other);

}  // namespace seaside
