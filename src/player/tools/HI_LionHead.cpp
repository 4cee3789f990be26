#include "player/tools/HI_LionHead.h"

#include "characters/PawnController.h"
#include "engine/scene/Fields.h"

namespace seaside {

REGISTER_COMPONENT(HI_LionHead);

void HI_LionHead::OnHitItem(Ref<Object> beHitObj) {
  HI_Tool::OnHitItem(beHitObj);
  if (_ownerPawn) Push(beHitObj, record_pos_right->Position() - record_pos_left->Position(), 7);
}

void HI_LionHead::Describe(Fields& fields) {
  HI_Tool::Describe(fields);
  FIELDS(record_pos_left, record_pos_right);
}

}  // namespace seaside
