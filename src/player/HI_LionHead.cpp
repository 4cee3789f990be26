/*
 * Ties the holder's second state to the item: Lion_Dance_Idle while it is in hand, None
 * afterwards. The base class runs first both times, and a null holder is skipped.
 */
#include "player/HI_LionHead.h"

#include "characters/PawnController.h"

namespace seaside {

namespace {
const ComponentType type = ComponentType::Of<HI_LionHead>("HI_LionHead");
}

void HI_LionHead::OnHand(Ref<Object> root, Ref<PawnController> ownerPawn) {
  HI_Tool::OnHand(root, ownerPawn);
  if (ownerPawn) ownerPawn->SetSecondPState(SecondPawnState::Lion_Dance_Idle);
}

void HI_LionHead::OnUnHanded(Ref<Object> root, Ref<PawnController> ownerPawn) {
  HI_Tool::OnUnHanded(root, ownerPawn);
  if (ownerPawn) ownerPawn->SetSecondPState(SecondPawnState::None);
}

}  // namespace seaside
