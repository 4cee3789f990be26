/*
 * Registers the vehicle's sales panel as a component under the name "StallPanel".
 */
#include "economy/StallPanel.h"

namespace seaside {

namespace {
const ComponentType type = ComponentType::Of<StallPanel>("StallPanel");
}

}  // namespace seaside
