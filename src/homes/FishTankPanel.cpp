/*
 * Registers FishTankPanel as a component type during the program's static initialization.
 */
#include "homes/FishTankPanel.h"

namespace seaside {

namespace {
const ComponentType type = ComponentType::Of<FishTankPanel>("FishTankPanel");
}

}  // namespace seaside
