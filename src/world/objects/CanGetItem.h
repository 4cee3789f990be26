#pragma once
#include "world/objects/SceneInteractItem.h"

namespace seaside {

// A thing that the player takes into the bag by using it.
class CanGetItem : public SceneInteractItem {
 public:
  void OnSceneInteractItemSelected(Ref<PawnController> pawn, bool enableDirectInvokeOption) override;
  void BeGet(Ref<PawnController> pawn);
};

}  // namespace seaside
