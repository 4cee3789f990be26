#include "player/PlayerController.h"

#include "engine/scene/Fields.h"

namespace seaside {

namespace {
const ComponentType type = ComponentType::Of<PlayerController>("PlayerController");
}

void PlayerController::Describe(Fields& fields) {
  PawnController::Describe(fields);
  fields.Read("_lockPlayerInputNum", [this] { return _lockPlayerInputNum; });
}

}  // namespace seaside
