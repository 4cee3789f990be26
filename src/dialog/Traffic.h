#pragma once

// Hides vehicles while the player looks at people. The vehicle that the player rides and the actors of
// the running show stay visible.
namespace seaside::traffic {

void FadeOut(float seconds);  // call it in each frame while a show has the stage; boats stay visible
void ShowAgain();
// Draws passing vehicles behind seats and stalls, but in front of the houses, while the player talks to
// somebody there. They always are behind people who stand.
void SetBehind(bool isBehind);

}  // namespace seaside::traffic
