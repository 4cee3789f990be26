/*
 * Ties the panel's type to its name during static initialization.
 */
#include "items/MakeItemPanel.h"

namespace seaside {

namespace {
const ComponentType type = ComponentType::Of<MakeItemPanel>("MakeItemPanel");
}

}  // namespace seaside
