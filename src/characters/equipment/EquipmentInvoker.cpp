/*
 * Passes two animation events, bound by name in Describe, on to the tool in the hand of the pawn
 * above this object.
 */
#include "characters/equipment/EquipmentInvoker.h"

#include "characters/PawnController.h"
#include "engine/scene/Fields.h"
#include "player/tools/HI_Tool.h"

namespace seaside {

REGISTER_COMPONENT(EquipmentInvoker);

void EquipmentInvoker::SetToolAction(bool hits) {
  const Ref<PawnController> owner = Host().GetAbove<PawnController>();
  if (!owner) return;
  // Any other held item gives null in this cast, and the event is dropped.
  if (auto* tool = dynamic_cast<HI_Tool*>(owner->THandedItem().Get())) tool->SetIsInToolAction(hits);
}

void EquipmentInvoker::Describe(Fields& fields) {
  fields.Call("OnEnableToolAction", [this] { OnEnableToolAction(); });
  fields.Call("OnDisableToolAction", [this] { OnDisableToolAction(); });
}

}  // namespace seaside
