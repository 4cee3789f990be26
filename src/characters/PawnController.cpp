#include "characters/PawnController.h"

namespace seaside {

namespace {
const ComponentType type = ComponentType::Of<PawnController>("PawnController");
}

}  // namespace seaside
