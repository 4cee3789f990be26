/*
 * Makes SII_Station known as a component type by its name.
 */
#include "world/SII_Station.h"

namespace seaside {

namespace {
const ComponentType type = ComponentType::Of<SII_Station>("SII_Station");
}

}  // namespace seaside
