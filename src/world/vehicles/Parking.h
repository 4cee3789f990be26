#pragma once
#include "world/ScenePosPair.h"

namespace seaside {

class VehicleBase;

// The spot nearest to `wish` where the vehicle hides no door, no vehicle and nothing else that one uses.
ScenePosPair FreeParkingPlace(const VehicleBase& vehicle, const ScenePosPair& wish);

}  // namespace seaside
