#pragma once
#include "world/SceneItem.h"

namespace seaside {

// Something to ride.
class VehicleBase : public SceneItem {
 public:
  inline static int player_vehicle_this_uuid = 0;  // the newest id of the player's own vehicles
};

}  // namespace seaside
