/*
 * Gives VehicleBase a component type under its own class name.
 */
#include "world/VehicleBase.h"

namespace seaside {

namespace {
const ComponentType type = ComponentType::Of<VehicleBase>("VehicleBase");
}

}  // namespace seaside
