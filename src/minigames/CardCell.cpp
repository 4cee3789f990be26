/*
 * Sets up CardCell as a component type under its name.
 */
#include "minigames/CardCell.h"

namespace seaside {

namespace {
const ComponentType type = ComponentType::Of<CardCell>("CardCell");
}

}  // namespace seaside
