/*
 * Registers CursorManager as a component type under its own name.
 */
#include "player/CursorManager.h"

namespace seaside {

namespace {
const ComponentType type = ComponentType::Of<CursorManager>("CursorManager");
}

}  // namespace seaside
