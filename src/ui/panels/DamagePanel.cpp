/*
 * Names the component type of DamagePanel for the engine.
 */
#include "ui/panels/DamagePanel.h"

namespace seaside {

namespace {
const ComponentType type = ComponentType::Of<DamagePanel>("DamagePanel");
}

}  // namespace seaside
