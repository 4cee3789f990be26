#include "characters/PlayerState.h"

namespace seaside {

namespace {
const ComponentType type = ComponentType::Of<PlayerState>("PlayerState");
}

}  // namespace seaside
