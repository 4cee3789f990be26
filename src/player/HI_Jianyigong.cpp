/*
 * Registers HI_Jianyigong as a component type under its own name.
 */
#include "player/HI_Jianyigong.h"

namespace seaside {

namespace {
const ComponentType type = ComponentType::Of<HI_Jianyigong>("HI_Jianyigong");
}

}  // namespace seaside
