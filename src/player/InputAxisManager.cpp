#include "player/InputAxisManager.h"

namespace seaside {

namespace {
const ComponentType type = ComponentType::Of<InputAxisManager>("InputAxisManager");
}

}  // namespace seaside
