#include "player/tools/HI_Jiaoshuihu.h"

#include "engine/scene/Fields.h"

namespace seaside {

REGISTER_COMPONENT(HI_Jiaoshuihu);

void HI_Jiaoshuihu::OnHand(Ref<Object> root, Ref<PawnController> ownerPawn) {
  HI_Tool::OnHand(root, ownerPawn);
  SetShown(_vfx_water, false);
}

void HI_Jiaoshuihu::Describe(Fields& fields) {
  HI_Tool::Describe(fields);
  FIELDS(_vfx_water);
}

}  // namespace seaside
