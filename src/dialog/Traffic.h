#pragma once

// Vehicles that somebody drives by, while the player looks at people. The player's own, and the actors of the
// running show, stay as they are.
namespace seaside::traffic {

void FadeOut(float seconds);  // in each frame in which a show has the stage; boats are part of the view
void ShowAgain();
void SetBehind(bool isBehind);  // behind people and their stalls, while the player talks to somebody

}  // namespace seaside::traffic
