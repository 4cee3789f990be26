/*
 * Names the component type of DownDialogPanel for the engine.
 */
#include "ui/panels/DownDialogPanel.h"

namespace seaside {

namespace {
const ComponentType type = ComponentType::Of<DownDialogPanel>("DownDialogPanel");
}

}  // namespace seaside
