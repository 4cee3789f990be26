#include "minigames/GuitarPlayManager.h"

namespace seaside {

namespace {
const ComponentType type = ComponentType::Of<GuitarPlayManager>("GuitarPlayManager");
}

}  // namespace seaside
