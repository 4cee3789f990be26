/*
 * Registers the component as "PlayerState" and describes its controller reference under the field
 * name "_controller".
 */
#include "characters/PlayerState.h"

#include "characters/PawnController.h"
#include "engine/scene/Fields.h"

namespace seaside {

namespace {
const ComponentType type = ComponentType::Of<PlayerState>("PlayerState");
}

void PlayerState::Describe(Fields& fields) { fields("_controller", _controller); }

}  // namespace seaside
