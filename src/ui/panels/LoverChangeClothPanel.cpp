/*
 * Names the component type of LoverChangeClothPanel for the engine.
 */
#include "ui/panels/LoverChangeClothPanel.h"

namespace seaside {

namespace {
const ComponentType type = ComponentType::Of<LoverChangeClothPanel>("LoverChangeClothPanel");
}

}  // namespace seaside
