#include "minigames/CardFightSystem.h"

namespace seaside {

namespace {
const ComponentType type = ComponentType::Of<CardFightSystem>("CardFightSystem");
}

}  // namespace seaside
