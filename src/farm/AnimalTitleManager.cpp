/*
 * Creates the static component type of AnimalTitleManager, under its class name.
 */
#include "farm/AnimalTitleManager.h"

namespace seaside {

namespace {
const ComponentType type = ComponentType::Of<AnimalTitleManager>("AnimalTitleManager");
}

}  // namespace seaside
