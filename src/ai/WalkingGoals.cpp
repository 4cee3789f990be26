/*
 * Brings a person to a target in the same place or another, on foot or by vehicle. PeopleGotoGoal
 * works place by place: it queues the first entrance of the route and then a new walk to the same
 * target, which plans again from wherever the person has come out. Inside a place,
 * PeopleGotoInSameSceneGoal steers along x and uses stairs for larger differences in height. The
 * other goals pass through entrances, park, and get people into and out of vehicles.
 */
#include "ai/WalkingGoals.h"

#include "engine/animation/Figure.h"
#include "engine/base/Log.h"
#include "engine/base/Random.h"
#include "engine/draw/Camera.h"
#include "world/BaseSceneManager.h"
#include "world/SceneEntrance.h"
#include "world/vehicles/Boat.h"
#include "world/vehicles/Parking.h"
#include "world/vehicles/Vehicle_BarbecueStall.h"

#include <cmath>

namespace seaside {

namespace {

constexpr float kEntranceReach = 0.6f, kVehicleReach = 0.5f;
constexpr float kSoon = 3, kSoonByVehicle = 50;  // units from an entrance; one to three seconds
constexpr float kLevel = 3;                      // units; a greater difference in height needs stairs

ScenePosPair SpotOf(const SceneEntrance& entrance) {
  return {entrance._scene ? entrance._scene->SceneId() : "", entrance.Host().Position()};
}

// Composes the pictures of somebody who will soon come into the player's view.
void PrepareArrival(const PawnController& pawn) {
  for (const Ref<Figure>& figure : pawn.Host().AllBelow<Figure>(Inactive::Include)) figure->Prepare();
  if (const Ref<VehicleBase> vehicle = pawn.TVehicle())
    if (const Ref<Camera> camera = Camera::Main())
      camera->Prepare(vehicle->Host(), vehicle->Host().Position(), camera->Size());
}

}  // namespace

// Anywhere

PeopleGotoGoal::PeopleGotoGoal(Ref<AIController> owner, Destination target, bool useVehicle,
                               bool stayInVehicle)
    : PeopleGoal(owner, "people_go_to"),
      _targetPos(std::move(target)),
      _useVehicle(useVehicle),
      _stayInVehicle(stayInVehicle) {}

void PeopleGotoGoal::Schedule() {
  PeopleGoal::Schedule();
  const Ref<BaseScene> scene = _ownerPawn->Scene();
  if (!_targetPos || !scene) return Fail();
  const bool isHere = scene->SceneId() == _targetPos->scene_id;
  // Inside a building, a walk to another point of the same room leaves the vehicle out. It counts
  // in a city place, or when the target is elsewhere.
  const Ref<VehicleBase> vehicle = _useVehicle && (scene->IsCity() || !isHere) ? OwnVehicle() : nullptr;
  if (vehicle && !vehicle->GetScenePosPair().scene_id.empty())
    return PlanDrive(vehicle);  // unless the vehicle is outside of all places
  if (isHere) return Add<PeopleGotoInSameSceneGoal>(_ownerPawn, *_targetPos);
  const Ref<SceneEntrance> entrance = GetToNextSceneEntrance(*_targetPos);
  if (!entrance) return Fail();
  Add<PeopleUseEntrance>(_ownerPawn, entrance);
  // From place A to C by way of B, this walk starts in B, queues the entrance to C and then a last
  // walk within C.
  WalkTo(_targetPos);
}

// The walks in here don't ask for a vehicle themselves, so their OnExit doesn't make the driver
// get out halfway. This goal's own OnExit does that at the end.
void PeopleGotoGoal::PlanDrive(Ref<VehicleBase> vehicle) {
  if (!_ownerPawn->TVehicle()) {
    WalkTo(vehicle->GetScenePosPair());
    Add<PeopleUpOrDownVehicle>(_ownerPawn, vehicle, /*isUp=*/true);
  }
  const Ref<BaseScene> street = BaseSceneManager::instance->GetScene(_targetPos->scene_id);
  const bool parks = !_stayInVehicle && street && !street->IsClose() && !vehicle->Host().Get<Boat>();
  WalkTo(_targetPos);
  if (parks) {
    Add<PeopleParkVehicle>(_ownerPawn, *_targetPos);
    // The parking place can lie some way from the target, so the rest is done on foot.
    WalkTo(_targetPos);
  } else {
    Add<PeopleUpOrDownVehicle>(_ownerPawn, vehicle, /*isUp=*/false);
  }
  // The driver has got out in the step before and is taken aboard again through PawnByCar, not as
  // the one who drives.
  if (_stayInVehicle) Do([this, vehicle] { vehicle->PawnByCar(_ownerPawn); });
}

void PeopleGotoGoal::OnExit() {
  // Staying aboard needs success: if the goal ends in another way, the person gets out.
  const bool stays = _stayInVehicle && TGoalStatus() == GoalStatus::FINISHED;
  if (_useVehicle && !stays) _ownerPawn->CheckAndDownVehicle();
}

// Returns just the first entrance of the route. Null stands for being there already as well as for
// a missing or empty route; the last two are logged.
Ref<SceneEntrance> PeopleGotoGoal::GetToNextSceneEntrance(const ScenePosPair& target) const {
  const std::string from = _ownerPawn->GetScenePosPair().scene_id;
  if (from == target.scene_id) return nullptr;
  const auto route = BaseSceneManager::instance->GetRoute(from, target.scene_id);
  if (route && !route->empty()) return BaseSceneManager::instance->GetSceneEntrance(route->front());
  Log::Error(route ? from + " to " + target.scene_id + " is null" : "can't find route");
  return nullptr;
}

// Within a place

PeopleGotoInSameSceneGoal::PeopleGotoInSameSceneGoal(Ref<AIController> owner, ScenePosPair target,
                                                     float tolerance)
    : PeopleGoal(owner, "people_go_to_in_same_scene"),
      _targePos(std::move(target)),
      _enable_offset(tolerance) {}

void PeopleGotoInSameSceneGoal::Schedule() {
  PeopleGoal::Schedule();
  _takesStairs = false;
  const float rise = _targePos.pos.y - Position().y;
  const Ref<BaseScene> scene = _ownerPawn->Scene();
  if (std::abs(rise) <= kLevel || !scene) return;
  const auto passages = scene->Host().AllBelow<SameSceneEntrance>();
  // A place without passages is treated as level, and the person simply walks to the x. If there
  // are passages but none leads far enough in the right direction, the goal fails.
  if (passages.empty()) return;

  Ref<SameSceneEntrance> stairs;
  for (const Ref<SameSceneEntrance>& passage : passages) {
    if (!passage->ToEntrance()) continue;
    const float climb = passage->ToEntrance()->Host().Position().y - passage->Host().Position().y;
    // The sign turns the climb into the wanted direction: for a target below, a passage from
    // height 6 to 1 climbs -5, which counts as 5 and is enough. Of several that fit, the last is
    // taken.
    if ((rise > 0 ? climb : -climb) > kLevel) stairs = passage;
  }
  if (!stairs) return Fail();
  _takesStairs = true;
  Add<PeopleGotoInSameSceneGoal>(_ownerPawn, ScenePosPair(scene->SceneId(), stairs->Host().Position()),
                                 kAtEntrance);
  Do([this, stairs] { _ownerPawn->Host().SetPosition(stairs->ToEntrance()->Host().Position()); });
  // Measures the height again from the new level, so another flight is planned if the target is
  // still more than 3 units up or down.
  Add<PeopleGotoInSameSceneGoal>(_ownerPawn, _targePos);
}

void PeopleGotoInSameSceneGoal::Tick(float deltaTime) {
  PeopleGoal::Tick(deltaTime);
  const Ref<BaseScene> scene = _ownerPawn->Scene();
  if (!scene || scene->SceneId() != _targePos.scene_id) return Fail();
  // The children do the walking here. Setting the final target as well would pull the person away
  // from the stairs.
  if (_takesStairs) return;
  _ownerPawn->SetTargetPos(_targePos.pos);
  // Only x is compared, as smaller differences in height are left to the ground.
  if (std::abs(Position().x - _targePos.pos.x) < _enable_offset) Finish();
}

// Through an entrance

PeopleUseEntrance::PeopleUseEntrance(Ref<AIController> owner, Ref<SceneEntrance> entrance)
    : PeopleGoal(owner, "people_use_entrance"), _entrance(entrance) {
  // Reaching the door isn't enough. The goal ends when PassIfNear lets the person through or
  // fails.
  _childGoalFinishedIsFinished = false;
}

void PeopleUseEntrance::Schedule() {
  PeopleGoal::Schedule();
  if (!_entrance) return Fail();
  const ScenePosPair door = SpotOf(*_entrance);
  // A vehicle that can't go through is parked 2 to 4 units to a random side of the door, and the
  // last bit is walked.
  if (const Ref<VehicleBase> vehicle = _ownerPawn->TVehicle(); vehicle && !_entrance->CanEnterVehicle()) {
    const float distance = Random::Real(2, 4);
    const ScenePosPair beside = Shifted(door, Random::Real() > 0.5f ? distance : -distance);
    Add<PeopleGotoInSameSceneGoal>(_ownerPawn, beside);
    Add<PeopleParkVehicle>(_ownerPawn, beside);
  } else if (std::abs(Position().x - door.pos.x) <= kEntranceReach) {
    // Close enough already: with no children queued, PassIfNear can act at once.
    return;
  }
  Add<PeopleGotoInSameSceneGoal>(_ownerPawn, door, kEntranceReach);
}

void PeopleUseEntrance::Tick(float deltaTime) {
  PeopleGoal::Tick(deltaTime);
  const float soon = _ownerPawn->TVehicle() ? kSoonByVehicle : kSoon;
  if (_entrance && !_isPrepared && std::abs(Position().x - _entrance->Host().Position().x) <= soon) {
    // The other end is looked up once and kept, while whether its place is on show is asked again
    // until the pictures are prepared.
    if (!_arrival) _arrival = BaseSceneManager::instance->GetSceneEntrance(_entrance->ToEntranceId());
    _isPrepared = _arrival && _arrival->_scene && _arrival->_scene->IsShow();  // the player may come later
    if (_isPrepared) PrepareArrival(*_ownerPawn);
  }
  // The children's tick may have ended this goal, and a finished one mustn't pass through the
  // door.
  if (IsRunning()) PassIfNear();
}

void PeopleUseEntrance::PassIfNear() {
  // After a load, people are seen where they were before they go.
  if (!CheckIsFinishedChildGoals() || _ownerPawn->IsJustLoaded()) return;
  if (!_entrance || _entrance->_scene != _ownerPawn->Scene()) return Fail();
  // The children are done but the person isn't at the door, so the approach is planned again from
  // here.
  if (std::abs(Position().x - _entrance->Host().Position().x) > kEntranceReach) return Schedule();
  // Finishes first, so the goal is over before the person's place changes.
  Finish();
  BaseSceneManager::instance->PawnChangeScene(_ownerPawn, _entrance);
}

// On and off

void PeopleParkVehicle::OnEnter() {
  // Swaps the wished spot for a free one before driving up to it.
  if (const Ref<VehicleBase> vehicle = _ownerPawn->TVehicle()) _spot = FreeParkingPlace(*vehicle, _spot);
}

// The vehicle has to stand there, not only its driver.
void PeopleParkVehicle::Tick(float deltaTime) {
  constexpr float kClose = 0.1f, kPatience = 5;
  const Ref<VehicleBase> vehicle = _ownerPawn->TVehicle();
  // Without a vehicle the way is 0, and the goal finishes in its first tick.
  const float way = vehicle ? _spot.pos.x - vehicle->Host().Position().x : 0;
  _seconds += deltaTime;
  if (std::abs(way) > kClose && _seconds < kPatience)
    return _ownerPawn->SetTargetPos(Position() + Vec3(way, 0));
  if (vehicle && _seconds < kPatience) {
    // Asks again on arrival. If the answer has moved, _spot already holds the new place and the
    // next tick drives on. After 5 seconds in all, the driver gets out wherever the vehicle
    // stands.
    const float wish = std::exchange(_spot, FreeParkingPlace(*vehicle, _spot)).pos.x;
    if (_spot.pos.x != wish) return;  // somebody else has parked there meanwhile
  }
  _ownerPawn->CheckAndDownVehicle();
  Finish();
}

PeopleUpOrDownVehicle::PeopleUpOrDownVehicle(Ref<AIController> owner, Ref<VehicleBase> vehicle, bool isUp)
    : PeopleGoal(owner, "people_updown_vehicle"), _vehicle(vehicle), _isUpVehicle(isUp) {}

void PeopleUpOrDownVehicle::OnEnter() {
  if (!_isUpVehicle)
    _ownerPawn->CheckAndDownVehicle();
  else if (_vehicle && std::abs(_vehicle->Host().Position().x - Position().x) < kVehicleReach)
    _vehicle->PawnDriveCar(_ownerPawn);
  else
    return Fail();
  Finish();
}

}  // namespace seaside
