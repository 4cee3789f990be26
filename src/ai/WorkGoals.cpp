/*
 * Turns pieces of a working day into queues of steps: walks, rides, waits, poses and callbacks. A
 * goal's Schedule() picks the steps from the townsperson's role and the state of the world at that
 * moment, while what is passed to Do() runs later, when the steps before it are done. Larger goals
 * add smaller ones as steps, as BoardBus and BusLeg do with BusStop. CleanInLandMark and BusStop
 * also override Tick(), the first to add rounds until its time is up, the second to hold its steps
 * back.
 */
#include "ai/WorkGoals.h"

#include "ai/MusicGoals.h"
#include "core/Game.h"
#include "core/time/ClockManager.h"
#include "economy/shops/Shop.h"
#include "economy/stalls/StallSaler.h"
#include "engine/base/Random.h"
#include "homes/furniture/SII_HoldPeople.h"
#include "player/PlayerController.h"
#include "social/roles/BusDriverWorker.h"
#include "social/roles/DeleveryMan.h"
#include "social/roles/SimpleWorker.h"
#include "world/AILandMark.h"
#include "world/vehicles/Bus.h"

namespace seaside {

void SitInWorkPlace::Schedule() {
  PeopleGoal::Schedule();
  const Ref<SimpleWorker> role = Role<SimpleWorker>();
  const Ref<SII_HoldPeople> seat = role ? role->WorkPlaceHoldItem() : nullptr;
  if (!seat) return Fail();
  // Whoever sits there already needs no step, so the goal ends at once.
  if (seat == _ownerPawn->HoldPeopleItem())
    Finish();
  else
    TakeSeat(seat);
}

// Sweeping

void SweepRound::Schedule() {
  PeopleGoal::Schedule();
  if (Random::Real() <= 0.6f) return WalkTo(PointOf(_landmarkId));
  // Each stroke queues its own return to None, so a round of 3 strokes is three pairs of 0.6
  // seconds sweeping and a short rest, and ends with the pose cleared.
  for (int strokes = Random::Int(2, 5); strokes > 0; --strokes) {
    Pose(SecondPawnState::Sweeping);
    Wait(0.6f);
    Pose(SecondPawnState::None);
    Wait(0.6f, 0.9f);
  }
}

CleanInLandMark::CleanInLandMark(Ref<AIController> owner, std::string landmarkId, int seconds)
    : PeopleGoal(owner, "cleanInLandMark"),
      _landmarkId(std::move(landmarkId)),
      _need_seconds(seconds),
      _start_timestamp(Now()) {}

// The clock has been running since the constructor, so the ride counts too: of 600 seconds, a ride
// of 200 leaves 400 for sweeping. The broom is taken in a step after the ride, and OnExit() puts
// it away.
void CleanInLandMark::Schedule() {
  PeopleGoal::Schedule();
  RideTo(PointOf(_landmarkId));
  Do([this] { _handItem.Take(_ownerPawn); });
}

void CleanInLandMark::Tick(float deltaTime) {
  if (NeedsNextRound(deltaTime)) Add<SweepRound>(_ownerPawn, _landmarkId);
  // The comparison is strict: with 600 seconds needed, the goal goes on at 600 and finishes at
  // 601. IsRunning() keeps Finish() from being called on a goal that has already ended.
  if (IsRunning() && Now() - _start_timestamp > _need_seconds) Finish();
}

// The music shop

void MusicShopRound::Schedule() {
  static constexpr const char* piano_music_id_list[] = {
      "dong_feng_lian_xi_qu", "jiang_b_xiao_diao", "jiang_e_da_diao", "piano_train_0", "piano_train_1",
      "piano_train_2",        "piano_train_3",     "piano_train_4",   "piano_train_5", "piano_train_6"};
  PeopleGoal::Schedule();
  const Ref<SimpleWorker> role = Role<SimpleWorker>();
  const Ref<Qinhang> shop = role && role->work_place ? role->work_place->Host().Get<Qinhang>() : nullptr;
  if (!shop) return Fail();
  // The piano is looked at only if the draw is 0.6 or more. If somebody has taken it, the round
  // falls back to the seat.
  if (Random::Real() < 0.6f || IsTaken(shop->Piano())) {
    Add<SitInWorkPlace>(_ownerPawn);
    return Wait(30, 60);
  }
  Add<PlayPiano>(_ownerPawn, shop->Piano(), Random::OneOf(piano_music_id_list));
}

// The bus

void BoardBus::Schedule() {
  constexpr float kInBus = 2.5f, kStepsToBus = 6;
  PeopleGoal::Schedule();
  const Ref<BusDriverWorker> role = Role<BusDriverWorker>();
  const Ref<VehicleBase> bus = role ? role->GetBus() : nullptr;
  if (!bus) return Fail();
  // After a load the driver stands where the seat is.
  const float way = Length(Vec2(bus->Host().Position()) - Vec2(Position()));
  // Only x and y count for the distance. From 2 away there is no walk, from 4 the driver goes on
  // foot, and from 8 a ride is allowed if `_mayRide` is set.
  if (_ownerPawn->TVehicle() != bus && way > kInBus)
    GoTo(bus->GetScenePosPair(), _mayRide && way > kStepsToBus);
  Do([this, role, bus] {
    // Asked again here, because this runs after the walk and the driver may be in the bus by then.
    if (_ownerPawn->TVehicle() != bus) bus->PawnDriveCar(_ownerPawn);
    role->SetRunning(true);
    _ownerPawn->SetRunBus(true);
  });
  // Has to follow the boarding step, since BusStop::Tick() finds the bus through the driver's
  // vehicle.
  Add<BusStop>(_ownerPawn);
}

void BusStop::Schedule() {
  constexpr float kSecondsAtStop = 5;
  PeopleGoal::Schedule();
  Do([this] { _ownerPawn->OnBusArriveStop(); });
  CallOut("reply_work", kSecondsAtStop);  // nobody can talk to somebody who drives
  Wait(kSecondsAtStop);
  Do([this] { _ownerPawn->OnBusExitStop(); });
}

void BusStop::Tick(float deltaTime) {
  const Ref<VehicleBase> vehicle = _ownerPawn->TVehicle();
  const Ref<Bus> bus = vehicle ? vehicle->Host().Get<Bus>() : nullptr;
  // It waits while the clock stands because the player beside it chooses or looks something up, and until the
  // bus before it is far enough ahead.
  const bool isAwaited = ClockManager::instance->InPause() && bus && Hero().IsNear(*bus);
  // Skipping the base Tick() holds the steps back, so the departure step has to wait. This happens
  // only with a bus that is in a stop; on the road, or without a bus, the steps go on.
  if (!bus || !bus->IsInStop() || !(isAwaited || _ownerPawn->IsBehindBus())) PeopleGoal::Tick(deltaTime);
}

void BusLeg::Schedule() {
  PeopleGoal::Schedule();
  WalkTo(_ownerPawn->GetNextStationPos());
  Add<BusStop>(_ownerPawn);
}

// The courier

void DeleveryTrip::SetOnDuty(AIController& courier, bool isOnDuty) {
  // The change of speed doesn't depend on the role. DeleveryTrip itself never cancels it, so a
  // call with true needs a later one with false.
  if (const Ref<Worker> role = courier.Host().Get<Worker>()) role->SetRunning(isOnDuty);
  if (isOnDuty)
    courier.AISpeedUp();
  else
    courier.AICancelSpeedUp();
}

bool DeleveryTrip::FindOrder(AIController& courier) {
  const Ref<DeleveryMan> role = courier.Host().Get<DeleveryMan>();
  // An order in hand is kept; a new one is requested only if there is none.
  return role && (role->ThisDeleveryOrder() || role->CheckAndGetDeleveryOrder());
}

// Needs FindOrder() to have returned true first, which establishes both the role and an order. The
// goods are collected after the wait at the shop, and the order is checked only after the second
// ride.
void DeleveryTrip::Schedule() {
  constexpr float kSecondsAtShop = 3;
  PeopleGoal::Schedule();
  const Ref<DeleveryMan> role = Role<DeleveryMan>();
  RideTo(role->GetThisDeleveryGetItemPos());
  Wait(kSecondsAtShop);
  Do([role] { role->CheckAndGetDeleveryItems(); });
  RideTo(role->GetThisDeleveryTargetPos());
  Do([role] { role->CheckFinishOrder(); });
}

// The boatman

void MoorAtDock::Schedule() {
  constexpr float kBesideDock = 1;  // the boat doesn't stop exactly there
  PeopleGoal::Schedule();
  const Ref<Yizhichen> role = Role<Yizhichen>();
  if (!role) return Fail();
  role->SetRunning(false);
  // No transport is offered until the last step, so passengers can't be accepted during the trip.
  role->SetCanTransport(false);
  _ownerPawn->CheckAndDownVehicle();
  const Ref<VehicleBase> boat = OwnVehicle();
  const Ref<AILandMark> dock = LandMark(_landmarkId);
  const auto isAtDock = [&](const ScenePosPair& spot) { return dock && dock->CheckIsIn(spot, kBesideDock); };
  // Both boat and boatman must be at the dock, or he sets out again. A missing boat or dock counts
  // as not moored.
  const bool isMoored = boat && isAtDock(boat->GetScenePosPair()) && isAtDock(_ownerPawn->GetScenePosPair());
  if (!isMoored) RideTo(PointOf(_landmarkId));
  // Captures by value, because it runs after Schedule() has returned; `isAtDock` may use
  // references, as it is called only here in Schedule().
  Do([this, role, boat] {
    role->SetCanTransport(true);
    if (boat) boat->PawnByCar(_ownerPawn);
  });
}

}  // namespace seaside
