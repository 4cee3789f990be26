/*
 * Ties the QBike_Vehicle class to a component type of that name.
 */
#include "world/QBike_Vehicle.h"

namespace seaside {

namespace {
const ComponentType type = ComponentType::Of<QBike_Vehicle>("QBike_Vehicle");
}

}  // namespace seaside
