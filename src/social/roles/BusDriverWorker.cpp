#include "social/roles/BusDriverWorker.h"

#include "ai/AIController.h"
#include "ai/schedules/ScheduleAgent.h"
#include "characters/PawnManager.h"
#include "characters/state/PlayerState.h"
#include "engine/base/Text.h"
#include "world/BaseSceneManager.h"
#include "world/vehicles/Bus.h"
#include "world/vehicles/SII_Station.h"

#include <algorithm>

namespace seaside {

namespace {
REGISTER_COMPONENT(BusDriverWorker);
// The bus parks on the bridge in the grove. In the bay it stays at the stop: beyond it are the cottage's
// door, a hammock and the bar.
constexpr float kBeyondLeftStop = 14, kBeyondRightStop = 1.6f;
constexpr float kSeatToMiddle = 1.8f;  // the driver sits at the front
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

// After a load, nobody would park a bus that was saved on the last way of its shift.
void BusDriverWorker::ParkLoadedBus() const {
  const Ref<VehicleBase> bus = GetBus();
  if (!bus || Host().Get<ScheduleAgent>()->IsWorkingHour() || !Host().Get<AIController>()->IsJustLoaded())
    return;
  const Vec3 seat = GetEndStationPos().pos;
  bus->SetIsLeft(_endStationIsLeft);
  bus->Host().SetLocalRotation(0);  // it may have been saved on a slope
  bus->SetWorldPosBySetFootPos(seat.x + (_endStationIsLeft ? kSeatToMiddle : -kSeatToMiddle), seat.y);
}

void BusDriverWorker::OnDayPlanned() {
  ParkLoadedBus();
  int start = 24, end = 0;
  for (const Ref<PlayerState>& pawn : PawnManager::instance->AllPawns()) {
    const Ref<ScheduleAgent> day = pawn ? pawn->Host().Get<ScheduleAgent>() : nullptr;
    if (!day || !pawn->Host().Get<BusDriverWorker>()) continue;
    for (const SimpleTimeSection& shift : day->WorkingHours()) {
      start = std::min(start, shift.start.Hour);
      end = std::max(end, shift.end.Hour);
    }
  }
  // The day's first bus has been everywhere after an hour.
  const std::string hours = Format("{0}:00 - {1}:00", {start + 1, end});
  for (const Ref<SII_Station>& stop : BaseSceneManager::instance->AllBusStation()) stop->ShowHours(hours);
}

}  // namespace seaside
