/*
 * Registers the panel as a component type under its name.
 */
#include "items/ItemBreakDownPanel.h"

namespace seaside {

namespace {
const ComponentType type = ComponentType::Of<ItemBreakDownPanel>("ItemBreakDownPanel");
}

}  // namespace seaside
