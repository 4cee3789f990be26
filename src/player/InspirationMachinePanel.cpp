/*
 * Registers InspirationMachinePanel as a component type under its own name.
 */
#include "player/InspirationMachinePanel.h"

namespace seaside {

namespace {
const ComponentType type = ComponentType::Of<InspirationMachinePanel>("InspirationMachinePanel");
}

}  // namespace seaside
