#pragma once
#include "player/HI_Tool.h"

namespace seaside {

// The head of the lion in the lion dance: whoever holds it dances.
class HI_LionHead : public HI_Tool {
 public:
  void OnHand(Ref<Object> root, Ref<PawnController> ownerPawn) override;
  void OnUnHanded(Ref<Object> root, Ref<PawnController> ownerPawn) override;
};

}  // namespace seaside
