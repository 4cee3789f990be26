/*
 * Names the component type of BlackPanel for the engine.
 */
#include "ui/panels/BlackPanel.h"

namespace seaside {

namespace {
const ComponentType type = ComponentType::Of<BlackPanel>("BlackPanel");
}

}  // namespace seaside
