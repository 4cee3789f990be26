/*
 * Registers HI_Yugan as a component type under its own name.
 */
#include "player/HI_Yugan.h"

namespace seaside {

namespace {
const ComponentType type = ComponentType::Of<HI_Yugan>("HI_Yugan");
}

}  // namespace seaside
