/*
 * Makes DialogCloud known as a component type by its name.
 */
#include "world/DialogCloud.h"

namespace seaside {

namespace {
const ComponentType type = ComponentType::Of<DialogCloud>("DialogCloud");
}

}  // namespace seaside
