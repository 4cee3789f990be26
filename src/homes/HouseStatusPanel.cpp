/*
 * Creates the component type of HouseStatusPanel under its name during static initialization.
 */
#include "homes/HouseStatusPanel.h"

namespace seaside {

namespace {
const ComponentType type = ComponentType::Of<HouseStatusPanel>("HouseStatusPanel");
}

}  // namespace seaside
