#pragma once
#include "world/objects/SceneInteractItem.h"

namespace seaside {

// A bus stop. There is nothing to do with it but wait.
class SII_Station : public SceneInteractItem {
 public:
  bool CanInteracted(Ref<PawnController>) override { return false; }
};

}  // namespace seaside
