#pragma once
#include "ai/AIController.h"
#include "engine/scene/World.h"

namespace seaside {

// Everybody stays where they are: no doors, no greetings, no shops that open.
inline void HoldTownspeople() {
  for (const Ref<AIController>& person : World::instance().All<AIController>()) person->SetInterruptAI(true);
}

}  // namespace seaside
