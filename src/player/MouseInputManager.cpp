#include "player/MouseInputManager.h"

namespace seaside {

namespace {
const ComponentType type = ComponentType::Of<MouseInputManager>("MouseInputManager");
}

}  // namespace seaside
