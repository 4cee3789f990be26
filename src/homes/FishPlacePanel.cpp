/*
 * Registers FishPlacePanel as a component type during the program's static initialization.
 */
#include "homes/FishPlacePanel.h"

namespace seaside {

namespace {
const ComponentType type = ComponentType::Of<FishPlacePanel>("FishPlacePanel");
}

}  // namespace seaside
