#pragma once

namespace seaside {

// What a save waits for in a running game, as the player is told: "Saving once the talk is over". Null if the
// game can be saved now.
const char* SaveDelay();

}  // namespace seaside
