/*
 * Makes a component type for each part of the sky and the sea, under its class's name.
 */
#include "world/TimeSetter.h"

namespace seaside {

namespace {
const ComponentType types[] = {ComponentType::Of<Sun>("Sun"), ComponentType::Of<Moon>("Moon"),
                               ComponentType::Of<Sea>("Sea"), ComponentType::Of<Cloud>("Cloud"),
                               ComponentType::Of<Glow>("Glow")};
}

}  // namespace seaside
