/*
 * Gives DayLightManager its component type, under the same name.
 */
#include "world/DayLightManager.h"

namespace seaside {

namespace {
const ComponentType type = ComponentType::Of<DayLightManager>("DayLightManager");
}

}  // namespace seaside
