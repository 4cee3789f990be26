/*
 * Registers the price panel as a component under the name "PriceSetPanel".
 */
#include "economy/PriceSetPanel.h"

namespace seaside {

namespace {
const ComponentType type = ComponentType::Of<PriceSetPanel>("PriceSetPanel");
}

}  // namespace seaside
