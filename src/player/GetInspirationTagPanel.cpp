/*
 * Registers GetInspirationTagPanel as a component type under its own name.
 */
#include "player/GetInspirationTagPanel.h"

namespace seaside {

namespace {
const ComponentType type = ComponentType::Of<GetInspirationTagPanel>("GetInspirationTagPanel");
}

}  // namespace seaside
