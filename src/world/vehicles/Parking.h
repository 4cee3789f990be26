#pragma once
#include "world/ScenePosPair.h"

namespace seaside {

class VehicleBase;

// The spot nearest to `wish` where the vehicle hides no door, seat, counter or other vehicle.
ScenePosPair FreeParkingPlace(const VehicleBase& vehicle, const ScenePosPair& wish);

}  // namespace seaside
