#include "characters/PawnGenerator.h"

namespace seaside {

namespace {
const ComponentType type = ComponentType::Of<PawnGenerator>("PawnGenerator");
}

}  // namespace seaside
