// How townspeople earn their living. These entries bring them there and switch their role on; the role does
// the rest.
#include "ai/WorkGoals.h"
#include "ai/schedules/ScheduleEntry.h"
#include "characters/PawnManager.h"
#include "economy/shops/WorkPlace.h"
#include "engine/base/Random.h"
#include "homes/furniture/SII_HoldPeople.h"
#include "social/roles/BusDriverWorker.h"
#include "social/roles/SimpleWorker.h"
#include "world/AILandMark.h"
#include "world/BaseScene.h"
#include "world/vehicles/Vehicle_BarbecueStall.h"

namespace seaside::schedules {

namespace {

using Person = Ref<AIController>;

class Job : public ScheduleEntry {
 public:
  using ScheduleEntry::ScheduleEntry;
  bool IsWork() const override { return true; }

 protected:
  void SetRunning(bool running) {
    if (const Ref<Worker> role = Role<Worker>()) role->SetRunning(running);
  }
};

// At a work place, where one welcomes customers, and is settled enough to order a meal

class SettledJob : public Job {
 public:
  using Job::Job;

  void Tick(float deltaTime) final {
    Job::Tick(deltaTime);
    WelcomeCustomer();
  }

 protected:
  void SetAtWork(bool isAtWork) {
    _ownerPawn->SetIsInStableStatus(isAtWork);
    const Ref<SimpleWorker> role = Role<SimpleWorker>();
    if (!role || !role->work_place) return SetRunning(isAtWork);
    role->work_place->OnWorkerChangeWorkState(role);
    role->SetTWorkingState(isAtWork ? SimpleWorker::WorkingState::IN_WORK
                                    : SimpleWorker::WorkingState::OUT_OF_WORK);
  }
  void Leave() override { SetAtWork(false); }
};

// Works on the seat of the work place.
class WorkingGoal : public SettledJob {
 public:
  using SettledJob::SettledJob;

 protected:
  void PlanArrival() override {
    const Ref<SimpleWorker> role = Role<SimpleWorker>();
    if (!role) return;
    const ScenePosPair counter = role->WorkScenePosPair();
    const Ref<BaseScene> room = _ownerPawn->Scene();
    // Whoever sweeps the floor is at work, too, as after a load.
    if (room && room->IsClose() && room->SceneId() == counter.scene_id) Do([this] { SetAtWork(true); });
    RideTo(counter);
    Do([this, role] {
      SetAtWork(true);
      if (const Ref<SII_HoldPeople> seat = role->WorkPlaceHoldItem()) seat->ToHoldPawn(_ownerPawn);
    });
  }
};

// Works at changing spots of a landmark, for "pause" game seconds each. With "calls_out", it advertises its
// goods.
class WanderingWorkGoal : public SettledJob {
 public:
  WanderingWorkGoal(Person owner, const Json& row)
      : SettledJob(owner, row),
        _leastPause(row.At("pause")[0].AsInt()),
        _pauseLimit(row.At("pause")[1].AsInt()),
        _callsOut(row.Get("calls_out", false)) {}

 private:
  void PlanArrival() override {
    GoToLandMark();
    Do([this] { SetAtWork(true); });
  }
  void PlanRound() override {
    WalkTo(PointOf(_landmarkId));
    if (_callsOut) CallOut();
    WaitGameSeconds(_leastPause, _pauseLimit);
  }

  int _leastPause, _pauseLimit;
  bool _callsOut;
};

// Sweeps the floor between customers.
class SalonWork : public WorkingGoal {
 public:
  using WorkingGoal::WorkingGoal;

 private:
  void PlanRound() override {
    if (Random::Real() >= 0.7f) return Add<CleanInLandMark>(_ownerPawn, _landmarkId, 3600);
    Add<SitInWorkPlace>(_ownerPawn);
    Wait(30, 60);
  }
};

class QinhangWork : public WorkingGoal {
 public:
  using WorkingGoal::WorkingGoal;

 private:
  void PlanRound() override { Add<MusicShopRound>(_ownerPawn); }
};

// Works behind the counter that "item" names.
class BarWork : public SettledJob {
 public:
  BarWork(Person owner, const Json& row) : SettledJob(owner, row), _barId(row.At("item").AsText()) {}

 private:
  void PlanArrival() override {
    SitOn(NamedItem<SII_HoldPeople>(_barId));
    Do([this] { SetAtWork(true); });
  }

  std::string _barId;
};

// In the street

// Walks up and down beside its vehicle, and opens a food "cart". With "via", it goes there first.
class StallGoal : public Job {
 public:
  StallGoal(Person owner, const Json& row)
      : Job(owner, row), _cartId(row.Get("cart", "")), _viaId(row.Get("via", "")) {}

 private:
  void PlanArrival() override {
    if (!IsSetUp()) {
      if (!_viaId.empty()) {
        _ownerPawn->CheckAndDownVehicle();
        RideTo(PointOf(_viaId));
      }
      GoTo(PointOf(_landmarkId), _mayRide);
    }
    Do([this] { SetOpen(true); });
  }
  void PlanRound() override {
    WalkTo(_mayRide && OwnVehicle() ? Beside(OwnVehicle()) : PointOf(_landmarkId));
    CallOut();
    WaitGameSeconds(120, 300);
  }
  void Leave() override { SetOpen(false); }
  // After a load the stall still stands where it was set up, which can be some way off in a crowd.
  bool IsSetUp() const {
    constexpr float kBeside = 5, kFarthest = 10;
    const Ref<VehicleBase> vehicle = _mayRide ? OwnVehicle() : nullptr;
    const ScenePosPair stall = vehicle ? vehicle->GetScenePosPair() : _ownerPawn->GetScenePosPair();
    const Ref<AILandMark> place = LandMark(_landmarkId);
    return _ownerPawn->IsJustLoaded() && place && place->CheckIsIn(stall, kFarthest) &&
           Length(Vec2(stall.pos) - Vec2(Position())) < kBeside;
  }
  void SetOpen(bool isOpen) {
    SetRunning(isOpen);
    if (const Ref<Vehicle_BarbecueStall> cart = FoodCart(_cartId)) cart->SetIsOnStall(isOpen);
  }

  std::string _cartId, _viaId;
};

// Stands beside the "cart" of somebody else.
class HelpAtStallGoal : public ScheduleEntry {
 public:
  HelpAtStallGoal(Person owner, const Json& row)
      : ScheduleEntry(owner, row), _cartId(row.At("cart").AsText()) {}

 private:
  void PlanArrival() override {
    if (const Ref<VehicleBase> cart = FoodCart(_cartId)) GoTo(cart->GetScenePosPair(), _mayRide);
  }
  void PlanRound() override {
    if (const Ref<VehicleBase> cart = FoodCart(_cartId)) WalkTo(Beside(cart));
    WaitGameSeconds(120, 600);
  }

  std::string _cartId;
};

// Drives the bus. After the last leg of the shift everybody gets off, and the driver parks it.
class BusDriveWork : public Job {
 public:
  using Job::Job;

 private:
  void PlanArrival() override {
    _ownerPawn->CheckAndDownVehicle();
    Add<BoardBus>(_ownerPawn, _mayRide);
    _canChangeToOtherGoal = _isParking = false;
  }
  void PlanRound() override {
    const Ref<BusDriverWorker> role = Role<BusDriverWorker>();
    if (!_isParking && IsNow(_time_section)) return Add<BusLeg>(_ownerPawn);
    if (std::exchange(_isParking, true) || !role) return void(_canChangeToOtherGoal = true);
    role->ForceAllPassengerDownCar();
    _ownerPawn->SetRunBus(false);
    WalkTo(role->GetEndStationPos());
  }
  void Leave() override {
    if (const Ref<BusDriverWorker> role = Role<BusDriverWorker>()) role->ForceAllPassengerDownCar();
    _ownerPawn->OnBusExitStop();
    _ownerPawn->SetRunBus(false);
    SetRunning(false);
    _ownerPawn->CheckAndDownVehicle();
  }

  bool _isParking = false;
};

class DeleveryManWork : public ScheduleEntry {
 public:
  using ScheduleEntry::ScheduleEntry;
  float GetTrendVal() override { return IsWorkTime() ? 0.7f : 0; }

 private:
  void PlanArrival() override { DeleveryTrip::SetOnDuty(*_ownerPawn, true); }
  void PlanRound() override {
    if (DeleveryTrip::FindOrder(*_ownerPawn)) Add<DeleveryTrip>(_ownerPawn);
  }
  void Leave() override { DeleveryTrip::SetOnDuty(*_ownerPawn, false); }
};

class YizhichenDock : public ScheduleEntry {
 public:
  using ScheduleEntry::ScheduleEntry;

 private:
  void PlanArrival() override { Add<MoorAtDock>(_ownerPawn, _landmarkId); }
  void PlanRound() override { _ownerPawn->StopMove(); }
};

// Errands

class CleanInAtlasGoal : public ScheduleEntry {
 public:
  using ScheduleEntry::ScheduleEntry;

 private:
  void PlanArrival() override {
    GoToLandMark();
    Do([this] { _handItem.Take(_ownerPawn); });
  }
  void PlanRound() override { Add<SweepRound>(_ownerPawn, _landmarkId); }
  void Leave() override { _handItem.PutAway(); }

  HandProp _handItem{CleanInLandMark::kBroom, HandedItem::RIGHT_HAND_};
};

// Collects plants at a landmark. Goes to "via" first, and no other goal can replace this one.
class CollectPlant : public ScheduleEntry {
 public:
  CollectPlant(Person owner, const Json& row) : ScheduleEntry(owner, row), _viaId(row.At("via").AsText()) {
    _canChangeToOtherGoal = false;
  }

 private:
  void PlanArrival() override {
    if (!IsAt(_landmarkId)) RideTo(PointOf(_viaId));
  }
  void PlanRound() override {
    _canChangeToOtherGoal = true;
    Pose(SecondPawnState::None);
    GoTo(PointOf(_landmarkId), _mayRide);
    Pose(SecondPawnState::Squatting);
    WaitGameSeconds(360, 720);
  }
  void Leave() override { _ownerPawn->SetSecondPState(SecondPawnState::None); }

  std::string _viaId;
};

const EntryKind workEntries[] = {
    EntryKind::Of<WorkingGoal>("WorkingGoal"),
    EntryKind::Of<WanderingWorkGoal>("WanderingWorkGoal"),
    EntryKind::Of<SalonWork>("SalonWork"),
    EntryKind::Of<QinhangWork>("QinhangWork"),
    EntryKind::Of<BarWork>("BarWork"),
    EntryKind::Of<StallGoal>("StallGoal"),
    EntryKind::Of<HelpAtStallGoal>("HelpAtStallGoal"),
    EntryKind::Of<BusDriveWork>("BusDriveWork"),
    EntryKind::Of<DeleveryManWork>("DeleveryManWork"),
    EntryKind::Of<YizhichenDock>("YizhichenDock"),
    EntryKind::Of<CleanInAtlasGoal>("CleanInAtlasGoal"),
    EntryKind::Of<CollectPlant>("CollectPlant"),
};

}  // namespace

}  // namespace seaside::schedules
