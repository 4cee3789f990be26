#pragma once
#include "engine/scene/Component.h"

namespace seaside {

// The body of a pet, which people may carry.
class PetPawn : public Component {};

}  // namespace seaside
