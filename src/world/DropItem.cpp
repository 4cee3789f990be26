/*
 * Makes two component types, DropItem and DropLeaf, under their own names.
 */
#include "world/DropItem.h"

namespace seaside {

namespace {
const ComponentType types[] = {ComponentType::Of<DropItem>("DropItem"),
                               ComponentType::Of<DropLeaf>("DropLeaf")};
}

}  // namespace seaside
