/*
 * Gives RemovePlaceItemManager its component type, under the same name.
 */
#include "world/RemovePlaceItemManager.h"

namespace seaside {

namespace {
const ComponentType type = ComponentType::Of<RemovePlaceItemManager>("RemovePlaceItemManager");
}

}  // namespace seaside
