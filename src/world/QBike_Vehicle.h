#pragma once
#include "engine/scene/Component.h"

namespace seaside {

// Marks a vehicle as a bicycle.
class QBike_Vehicle : public Component {};

}  // namespace seaside
