#pragma once
#include "engine/scene/Component.h"

namespace seaside {

// An object has one exactly while the player is placing or moving it.
class UsePlaceItem : public Component {};

}  // namespace seaside
