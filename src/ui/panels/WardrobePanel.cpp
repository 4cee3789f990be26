#include "ui/panels/WardrobePanel.h"

namespace seaside {

namespace {
const ComponentType type = ComponentType::Of<WardrobePanel>("WardrobePanel");
}

}  // namespace seaside
