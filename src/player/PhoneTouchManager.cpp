/*
 * Registers the manager of the on-screen buttons as a component type.
 */
#include "player/PhoneTouchManager.h"

namespace seaside {

namespace {
const ComponentType type = ComponentType::Of<PhoneTouchManager>("PhoneTouchManager");
}

}  // namespace seaside
