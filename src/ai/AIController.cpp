#include "ai/AIController.h"

namespace seaside {

namespace {
const ComponentType type = ComponentType::Of<AIController>("AIController");
}

}  // namespace seaside
