/*
 * Registers the manager for placing things as a component type.
 */
#include "player/PlaceItemManager.h"

namespace seaside {

namespace {
const ComponentType type = ComponentType::Of<PlaceItemManager>("PlaceItemManager");
}

}  // namespace seaside
