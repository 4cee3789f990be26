/*
 * Registers the market stall as a component under the name "StallItem".
 */
#include "economy/StallItem.h"

namespace seaside {

namespace {
const ComponentType type = ComponentType::Of<StallItem>("StallItem");
}

}  // namespace seaside
