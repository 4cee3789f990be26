#include "ui/panels/MainPropertyPanel.h"

namespace seaside {

namespace {
const ComponentType type = ComponentType::Of<MainPropertyPanel>("MainPropertyPanel");
}

}  // namespace seaside
