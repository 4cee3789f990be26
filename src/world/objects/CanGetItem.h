#pragma once
#include "world/objects/SceneInteractItem.h"

namespace seaside {

// A thing that goes into the player's bag when it is used.
class CanGetItem : public SceneInteractItem {
 public:
  void OnSceneInteractItemSelected(Ref<PawnController> pawn, bool enableDirectInvokeOption) override;
  void BeGet(Ref<PawnController> pawn);
};

}  // namespace seaside
