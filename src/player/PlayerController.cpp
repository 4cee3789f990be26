#include "player/PlayerController.h"

#include "engine/scene/Fields.h"

namespace seaside {

namespace {
const ComponentType type = ComponentType::Of<PlayerController>("PlayerController");
}

void PlayerController::Describe(Fields& fields) {
  fields.Read("_lockPlayerInput", [this] { return _lockPlayerInput; });
}

}  // namespace seaside
