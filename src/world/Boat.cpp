#include "world/Boat.h"

namespace seaside {

namespace {
const ComponentType type = ComponentType::Of<Boat>("Boat");
}

}  // namespace seaside
