#include "characters/PawnController.h"

#include "characters/Pawn.h"
#include "characters/PlayerState.h"
#include "engine/scene/Fields.h"

namespace seaside {

namespace {
const ComponentType type = ComponentType::Of<PawnController>("PawnController");
}

void PawnController::Init() {}
void PawnController::controllerFixedUpdate() {}
void PawnController::OnFixedStep() { controllerFixedUpdate(); }
void PawnController::SetIsInDialog(bool isInDialog) { _player->SetIsInDialog(isInDialog); }
void PawnController::Jump() {}
void PawnController::DownJump() {}
void PawnController::SetTVehicle(Ref<VehicleBase> vehicle) { _vehicle = vehicle; }
void PawnController::SetIsInShow(bool isInShow) { _isInShow = isInShow; }
void PawnController::Describe(Fields& fields) {
  fields("_player", _player);
  fields("_pawn", _pawn);
}

}  // namespace seaside
