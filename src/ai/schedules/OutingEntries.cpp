// Where townspeople go in their free hours: streets, meals, shops and the beach.
#include "ai/ActivityGoals.h"
#include "ai/schedules/ScheduleEntry.h"
#include "characters/PawnGenData.h"
#include "engine/base/Random.h"
#include "homes/furniture/SII_HoldPeople.h"
#include "world/vehicles/Vehicle_BarbecueStall.h"

namespace seaside::schedules {

namespace {

using Person = Ref<AIController>;

// About town

// Stays at a landmark, also on seats unless "seats" is false. With "straight", it doesn't sit down on the way
// there.
class HangoutGoal : public ScheduleEntry {
 public:
  HangoutGoal(Person owner, const Json& row)
      : ScheduleEntry(owner, row),
        _hasSeat(row.Get("seats", true)),
        _goesStraight(row.Get("straight", false)) {}

 private:
  void PlanArrival() override {
    _ownerPawn->CheckAndDownVehicle();
    if (_goesStraight) GoToLandMark();
  }
  void PlanRound() override { Add<HangInLandMark>(_ownerPawn, _landmarkId, _hasSeat); }

  bool _hasSeat, _goesStraight;
};

// Walks from one of its "landmarks" to another, never twice in a row to the same.
class XiaoqianRoamGoal : public ScheduleEntry {
 public:
  XiaoqianRoamGoal(Person owner, const Json& row) : ScheduleEntry(owner, row) {
    for (const Json& id : row.At("landmarks").Items()) Destinations.push_back(id.AsText());
    if (Destinations.empty()) throw std::runtime_error("it has nowhere to go");
  }

 private:
  void PlanArrival() override { PlanRound(); }
  void PlanRound() override {
    const int count = static_cast<int>(Destinations.size());
    const auto at = [&](int index) { return Destinations[static_cast<size_t>(index % count)]; };
    int first = Random::Int(0, count);
    if (at(first) == _lastDestination) first += Random::Int(1, count);
    for (int i = 0; i < count; ++i) {
      if (!LandMark(at(first + i))) continue;
      _lastDestination = at(first + i);
      WalkTo(PointOf(_lastDestination));
      return WaitGameSeconds(2700, 5400);
    }
    Add<WaitGameSecondsGoal>(900);
  }

  std::vector<std::string> Destinations;
  std::string _lastDestination;
};

// Stays where it was when the entry began, and looks around.
class StayPutGoal : public ScheduleEntry {
 public:
  using ScheduleEntry::ScheduleEntry;

 private:
  void PlanArrival() override {
    if (!_stayPos) _stayPos = _ownerPawn->GetScenePosPair();
    WalkTo(_stayPos);
  }
  void PlanRound() override {
    constexpr float kLeeway = 0.6f;
    if (Length(Vec2(Position()) - Vec2(_stayPos->pos)) > kLeeway) WalkTo(_stayPos);
    Do([this] { _ownerPawn->SetIsLeft(Random::Real() > 0.5f); });
    WaitGameSeconds(30, 90);
  }

  Destination _stayPos;
};

// A visitor walks a few steps around a landmark, or around the place of arrival.
class PaceGoal : public ScheduleEntry {
 public:
  using ScheduleEntry::ScheduleEntry;

 private:
  void PlanArrival() override { WalkTo(PickNextPos()); }
  void PlanRound() override {
    WalkTo(PickNextPos());
    Do([this] { _ownerPawn->SetIsLeft(Random::Real() > 0.5f); });
    WaitGameSeconds(20, 50);
  }
  ScenePosPair PickNextPos() const {
    const ScenePosPair& start = _ownerPawn->_pawnGenData->_pawnInitPos;
    ScenePosPair next = PointOf(_landmarkId).value_or(start);
    next.pos.y = start.pos.y;
    return next;
  }
};

// Joins a crowd at a landmark, and changes its spot after each "pause" (game seconds).
class GatheringGoal : public ScheduleEntry {
 public:
  GatheringGoal(Person owner, const Json& row)
      : ScheduleEntry(owner, row),
        _leastPause(row.At("pause")[0].AsInt()),
        _pauseLimit(row.At("pause")[1].AsInt()) {}

 protected:
  void PlanArrival() override { WalkTo(PointOf(_landmarkId)); }
  void PlanRound() override {
    WalkTo(PointOf(_landmarkId));
    Pose(_pose);
    WaitGameSeconds(_leastPause, _pauseLimit);
    Pose(SecondPawnState::None);
  }
  void Leave() override { _ownerPawn->SetSecondPState(SecondPawnState::None); }

  SecondPawnState _pose = SecondPawnState::None;

 private:
  int _leastPause, _pauseLimit;
};

class GotoFireworkShowStateGoal : public GatheringGoal {
 public:
  GotoFireworkShowStateGoal(Person owner, const Json& row) : GatheringGoal(owner, row) {
    _pose = SecondPawnState::Look_up;
  }
};

// Meals

// Eats on a stool of a food "cart", or waits at its landmark while the cart is closed or full.
class StallMealGoal : public ScheduleEntry {
 public:
  StallMealGoal(Person owner, const Json& row)
      : ScheduleEntry(owner, row), _cartId(row.At("cart").AsText()) {}

 private:
  void PlanArrival() override {
    if (SeatHere()) return;
    GoToLandMark();
    // Finds the cart only on arrival, because it moves, too.
    Do([this] {
      if (const Ref<VehicleBase> cart = FoodCart(_cartId)) WalkTo(cart->GetScenePosPair());
    });
  }
  void PlanRound() override {
    const Ref<SII_HoldPeople> mine = SeatHere(), seat = mine ? mine : getEmptySeat();
    if (seat)
      TakeSeat(seat);
    else
      WalkTo(PointOf(_landmarkId));
    WaitGameSeconds(1200, 2400);
  }
  Ref<SII_HoldPeople> getEmptySeat() const {
    const Ref<Vehicle_BarbecueStall> cart = FoodCart(_cartId);
    return cart && cart->IsOnStall() ? FreeSeat(cart->SeatList()) : nullptr;
  }
  // After a load, guests stand where they sat.
  Ref<SII_HoldPeople> SeatHere() const {
    constexpr float kHere = 0.2f;
    const Ref<Vehicle_BarbecueStall> cart = FoodCart(_cartId);
    if (!cart || !cart->IsOnStall()) return nullptr;
    for (const Ref<SII_HoldPeople>& seat : cart->SeatList())
      if (!seat->HoldPawn() && Length(Vec2(seat->Host().Position() - Position())) < kHere) return seat;
    return nullptr;
  }

  std::string _cartId;
};

// In the shops. Their landmark is called like their place.

class ShopVisit : public ScheduleEntry {
 public:
  using ScheduleEntry::ScheduleEntry;

 protected:
  void PlanArrival() override { GoToLandMark(); }
  void PlanRound() override {
    FindSeat();
    WaitGameSeconds(1200, 2400);
  }
  void FindSeat() {
    const Ref<SII_HoldPeople> seat = EmptyShopSeat(_landmarkId);
    if (seat)
      TakeSeat(seat);
    else
      WalkTo(PointOf(_landmarkId));
  }
};

class EatingInHuangmenjiGoal : public ShopVisit {
 public:
  using ShopVisit::ShopVisit;

 private:
  void PlanRound() override {
    if (!_ownerPawn->HoldPeopleItem()) FindSeat();
    Add<PeopleEatInHuangmenji>(_ownerPawn);
    WaitGameSeconds(600, 900);
  }
};

class EveningGoal_ReadingInAtlas : public ShopVisit {
 public:
  using ShopVisit::ShopVisit;

 private:
  void PlanArrival() override {
    ShopVisit::PlanArrival();
    Do([this] { _handBook.Take(_ownerPawn); });
  }
  void PlanRound() override {
    FindSeat();
    Pose(SecondPawnState::Reading);
    WaitGameSeconds(1200, 2400);
    Pose(SecondPawnState::None);
  }
  void Leave() override {
    _handBook.PutAway();
    _ownerPawn->SetSecondPState(SecondPawnState::None);
  }

  HandProp _handBook{"hand_fiction", HandedItem::RIGHT_HAND_};
};

// Sits in the sand, and looks out to sea.
class EveningGoal_beach : public ScheduleEntry {
 public:
  using ScheduleEntry::ScheduleEntry;

 private:
  void PlanArrival() override {
    _ownerPawn->CheckAndDownVehicle();
    if (_mayRide) GoToLandMark();
  }
  void PlanRound() override {
    WalkTo(PointOf(_landmarkId));
    Do([this] {
      _ownerPawn->StopMove();
      _ownerPawn->SetIsLeft(false);
    });
    Add<PeopleKeepState>(_ownerPawn, Random::Real(30, 100), PawnState::SitDown_1);
  }
};

const EntryKind outingEntries[] = {
    EntryKind::Of<HangoutGoal>("HangoutGoal"),
    EntryKind::Of<XiaoqianRoamGoal>("XiaoqianRoamGoal"),
    EntryKind::Of<StayPutGoal>("StayPutGoal"),
    EntryKind::Of<PaceGoal>("PaceGoal"),
    EntryKind::Of<GatheringGoal>("GatheringGoal"),
    EntryKind::Of<GotoFireworkShowStateGoal>("GotoFireworkShowStateGoal"),
    EntryKind::Of<StallMealGoal>("StallMealGoal"),
    EntryKind::Of<EatingInHuangmenjiGoal>("EatingInHuangmenjiGoal"),
    EntryKind::Of<EveningGoal_ReadingInAtlas>("EveningGoal_ReadingInAtlas"),
    EntryKind::Of<ShopVisit>("EveningGoal_Lemit"),
    EntryKind::Of<EveningGoal_beach>("EveningGoal_beach"),
};

}  // namespace

}  // namespace seaside::schedules
