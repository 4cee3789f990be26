#pragma once
#include "ui/PhoneAppPanel.h"

namespace seaside {

class VehicleBase;

// What the player sells from a vehicle.
class StallPanel : public PhoneAppPanel {
 public:
  Ref<VehicleBase> _stallVehicle;
};

}  // namespace seaside
