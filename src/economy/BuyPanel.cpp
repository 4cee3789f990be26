/*
 * Sets up the component type of the trade panel under its name.
 */
#include "economy/BuyPanel.h"

namespace seaside {

namespace {
const ComponentType type = ComponentType::Of<BuyPanel>("BuyPanel");
}

}  // namespace seaside
