/*
 * Ties the Bus class to the component type name "Bus".
 */
#include "world/Bus.h"

namespace seaside {

namespace {
const ComponentType type = ComponentType::Of<Bus>("Bus");
}

}  // namespace seaside
