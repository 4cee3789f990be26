#pragma once

namespace seaside {

class Rect;

// Places a menu beside the player. Menus stand on the right of the screen, but at the far right end of a
// room, where most counters are, that would cover the player and the other character: then the menu moves to
// their left. The menu's pivot must be its right edge.
void KeepMenuOffThePlayer(Rect& menu);

}  // namespace seaside
