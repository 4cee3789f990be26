/*
 * Gives ColorSetterManager its component type, under the same name.
 */
#include "world/ColorSetterManager.h"

namespace seaside {

namespace {
const ComponentType type = ComponentType::Of<ColorSetterManager>("ColorSetterManager");
}

}  // namespace seaside
