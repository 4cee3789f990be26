/*
 * Registers Worker as a component type under the name "Worker".
 */
#include "social/Worker.h"

namespace seaside {

namespace {
const ComponentType type = ComponentType::Of<Worker>("Worker");
}

}  // namespace seaside
