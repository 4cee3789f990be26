/*
 * Registers HI_DragonHead as a component type under its own name.
 */
#include "player/HI_DragonHead.h"

namespace seaside {

namespace {
const ComponentType type = ComponentType::Of<HI_DragonHead>("HI_DragonHead");
}

}  // namespace seaside
