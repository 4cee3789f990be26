/*
 * Registers both kinds of drop as components; their behaviour is inherited or inline.
 */
#include "world/objects/DropItem.h"

namespace seaside {

REGISTER_COMPONENT(DropItem);
REGISTER_COMPONENT(DropLeaf);

}  // namespace seaside
