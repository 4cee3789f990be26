#include "social/roles/BusDriverWorker.h"

#include "characters/PawnManager.h"
#include "world/BaseSceneManager.h"
#include "world/vehicles/Bus.h"
#include "world/vehicles/SII_Station.h"

namespace seaside {

namespace {
REGISTER_COMPONENT(BusDriverWorker);
// The bus parks on the bridge in the grove. In the bay it stays at the stop: beyond it are the cottage's
// door, a hammock and the bar.
constexpr float kBeyondLeftStop = 14, kBeyondRightStop = 1.6f;
}  // namespace

Ref<VehicleBase> BusDriverWorker::GetBus() const { return PawnManager::instance->GetVehilce(_busId); }

ScenePosPair BusDriverWorker::GetBusPos() const {
  const Ref<VehicleBase> bus = GetBus();
  return bus ? bus->GetScenePosPair() : ScenePosPair();
}

ScenePosPair BusDriverWorker::GetEndStationPos() const {
  const std::vector<Ref<SII_Station>> stations = BaseSceneManager::instance->AllBusStation();
  if (stations.empty()) return GetBusPos();
  ScenePosPair end = (_endStationIsLeft ? stations.front() : stations.back())->GetScenePosPair();
  end.pos.x += _endStationIsLeft ? -kBeyondLeftStop : kBeyondRightStop;
  return end;
}

bool BusDriverWorker::ForceAllPassengerDownCar() {
  if (auto* bus = dynamic_cast<Bus*>(GetBus().Get())) bus->ForceAllPassengerDownBus();
  return true;
}

}  // namespace seaside
