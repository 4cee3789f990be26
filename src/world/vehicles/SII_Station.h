#pragma once
#include "world/objects/SceneInteractItem.h"

namespace seaside {

// A bus stop. Its only option is to wait.
class SII_Station : public SceneInteractItem {
 public:
  bool CanInteracted(Ref<PawnController>) override { return false; }
};

}  // namespace seaside
