/*
 * Names the component type of DownBlackGuidePanel for the engine.
 */
#include "ui/panels/DownBlackGuidePanel.h"

namespace seaside {

namespace {
const ComponentType type = ComponentType::Of<DownBlackGuidePanel>("DownBlackGuidePanel");
}

}  // namespace seaside
