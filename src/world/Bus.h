#pragma once
#include "engine/scene/Component.h"

namespace seaside {

// Marks a vehicle as a bus.
class Bus : public Component {};

}  // namespace seaside
