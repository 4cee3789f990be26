#pragma once
#include "ai/AIController.h"
#include "engine/scene/World.h"

namespace seaside {

// Keeps all townspeople where they are, so that they use no doors, greet nobody and open no shops.
inline void HoldTownspeople() {
  for (const Ref<AIController>& person : World::instance().All<AIController>()) {
    person->SetInterruptAI(true);
    person->SetTargetPos(person->Host().Position());
  }
}

}  // namespace seaside
