/*
 * Registers the shop manager as a component under the name "ShopManager".
 */
#include "economy/ShopManager.h"

namespace seaside {

namespace {
const ComponentType type = ComponentType::Of<ShopManager>("ShopManager");
}

}  // namespace seaside
