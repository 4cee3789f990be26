/*
 * Registers the panel's component type by name during static initialization.
 */
#include "ui/HairStylePanel.h"

namespace seaside {

namespace {
const ComponentType type = ComponentType::Of<HairStylePanel>("HairStylePanel");
}

}  // namespace seaside
