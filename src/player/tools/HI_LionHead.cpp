#include "player/tools/HI_LionHead.h"

#include "characters/PawnController.h"
#include "engine/scene/Fields.h"

namespace seaside {

REGISTER_COMPONENT(HI_LionHead);

void HI_DanceHead::OnHand(Ref<Object> root, Ref<PawnController> ownerPawn) {
  HI_Tool::OnHand(root, ownerPawn);
  if (ownerPawn) ownerPawn->SetSecondPState(SecondPawnState::Lion_Dance_Idle);
}

void HI_DanceHead::OnUnHanded(Ref<Object> root, Ref<PawnController> ownerPawn) {
  HI_Tool::OnUnHanded(root, ownerPawn);
  if (ownerPawn) ownerPawn->SetSecondPState(SecondPawnState::None);
}

void HI_LionHead::OnHitItem(Ref<Object> beHitObj) {
  HI_Tool::OnHitItem(beHitObj);
  if (_ownerPawn) Push(beHitObj, record_pos_right->Position() - record_pos_left->Position(), 7);
}

void HI_LionHead::Describe(Fields& fields) {
  HI_Tool::Describe(fields);
  FIELDS(record_pos_left, record_pos_right);
}

}  // namespace seaside
