#pragma once
#include "engine/scene/Component.h"

namespace seaside {

// Marks a vehicle as a boat.
class Boat : public Component {};

}  // namespace seaside
