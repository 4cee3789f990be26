#pragma once
#include "social/roles/Worker.h"
#include "world/ScenePosPair.h"

#include <string>

namespace seaside {

// The role of a bus driver.
class BusDriverWorker : public Worker {
 public:
  std::string _busId;
  bool _endStationIsLeft = true;  // the day's last stop is the left end of the line

  Ref<VehicleBase> GetBus() const;
  ScenePosPair GetBusPos() const;
  ScenePosPair GetEndStationPos() const;  // a little beyond the last stop
  bool ForceAllPassengerDownCar();
  void OnDayPlanned() override;  // shows the hours of all drivers at the stops

 private:
  void ParkLoadedBus() const;
};

}  // namespace seaside
