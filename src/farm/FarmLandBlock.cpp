#include "farm/FarmLandBlock.h"

namespace seaside {

namespace {
const ComponentType type = ComponentType::Of<FarmLandBlock>("FarmLandBlock");
}

}  // namespace seaside
