#include "ai/PeopleGoal.h"

#include "ai/ActivityGoals.h"
#include "ai/PeopleStateGoalAgent.h"
#include "ai/WalkingGoals.h"
#include "characters/PawnManager.h"
#include "core/Game.h"
#include "core/resources/ResourceManager.h"
#include "core/time/G_Time.h"
#include "dialog/DialogContentManager.h"
#include "economy/shops/Shop.h"
#include "engine/base/Random.h"
#include "homes/furniture/SII_HoldPeople.h"
#include "items/bags/TBeg.h"
#include "world/AILandMark.h"
#include "world/BaseSceneManager.h"
#include "world/objects/SceneItemID.h"
#include "world/vehicles/Vehicle_BarbecueStall.h"

#include <algorithm>
#include <cmath>

namespace seaside {

// Planning

void PeopleGoal::GoTo(Destination target, bool mayRide) {
  Add<PeopleGotoGoal>(_ownerPawn, std::move(target), mayRide);
}

void PeopleGoal::SitOn(Ref<SII_HoldPeople> seat) {
  WalkTo(seat ? Destination(seat->GetScenePosPair()) : std::nullopt);
  Do([this, seat] {
    if (seat && !seat->HoldPawn()) seat->ToHoldPawn(_ownerPawn);
  });
}

void PeopleGoal::TakeSeat(Ref<SII_HoldPeople> seat, bool mayRide) {
  GoTo(seat ? Destination(seat->GetScenePosPair()) : std::nullopt, mayRide);
  Add<PeopleUseHoldItem>(_ownerPawn, seat);
}

void PeopleGoal::Pose(SecondPawnState state) {
  Do([this, state] { _ownerPawn->SetSecondPState(state); });
}

void PeopleGoal::CallOut() {
  Do([this] { SayStallLine(); });
}

void PeopleGoal::EatNew(const std::string& itemId, int portions) {
  for (int i = 0; i < portions; ++i) {
    _ownerPawn->Player()->MainBeg()->AddItem(std::make_shared<BegItem>(itemId, _ownerPawn->Player()));
    Add<PeopleEatItem>(_ownerPawn, itemId);
  }
}

// Its owner

void PeopleGoal::SayStallLine() {
  const std::string line =
      DialogContentManager::GetDialogContentStrByScene("stall_shout", _ownerPawn->Player());
  if (!line.empty()) _ownerPawn->ShowDialogCloud(line, 3);
}

Ref<VehicleBase> PeopleGoal::OwnVehicle() const {
  const PlayerState& person = *_ownerPawn->Player();
  return person.VechileCount() > 0 ? person.GetVehicle(0) : nullptr;
}

bool PeopleGoal::IsNow(std::string_view blackBoardKey) const {
  const Ref<GoalAgent> agent = _ownerPawn->TGoalAgent();
  const auto* window = agent ? agent->GetBlackBoardVal<SimpleTimeSection>(blackBoardKey) : nullptr;
  return window && IsNow(*window);
}

bool PeopleGoal::IsWorkTime() const {
  return IsNow(_ownerPawn->Player()->IsLover() ? "work_time_lover" : "work_time");
}

Destination PeopleGoal::PointOf(std::string_view landmarkId) const {
  const Ref<AILandMark> landmark = LandMark(landmarkId);
  if (!landmark) return std::nullopt;
  constexpr float kApart = 0.7f, kStep = 0.75f, kLevel = 1;
  const ScenePosPair spot = landmark->Random_SPP();
  std::vector<Vec3> taken;
  if (const Ref<Object> sight = NamedItem(landmarkId)) taken.push_back(sight->Position());  // a campfire, say
  for (const Ref<PlayerState>& other : PawnManager::instance->DirectAllPawns()) {
    if (!other || other == _ownerPawn->Player()) continue;
    taken.push_back(other->Controller()->TargetPos());
    const Ref<PeopleStateGoalAgent> day = other->Host().Get<PeopleStateGoalAgent>();
    if (day && day->_plannedSpot) taken.push_back(*day->_plannedSpot);
  }
  const auto isTaken = [&](float x) {
    return std::ranges::any_of(taken, [&](Vec3 stand) {
      return std::abs(stand.x - x) < kApart && std::abs(stand.y - spot.pos.y) < kLevel;
    });
  };
  const WorldRect stretch = landmark->GetRect();  // docks and doors have room for one spot only
  ScenePosPair free = spot;
  for (const float aside : {0.f, 1.f, -1.f, 2.f, -2.f, 3.f, -3.f}) {
    const float x = spot.pos.x + aside * kStep;
    if (x < stretch.x || x > stretch.xMax() || isTaken(x)) continue;
    free.pos.x = x;
    break;
  }
  if (const Ref<PeopleStateGoalAgent> day = Role<PeopleStateGoalAgent>()) day->_plannedSpot = free.pos;
  return free;
}

// The town

bool PeopleGoal::IsNow(const SimpleTimeSection& window) {
  return window.CheckIsInSection(Clock().ToSimpleTime());
}

int64_t PeopleGoal::Now() { return GameSeconds(); }

Vec3 PeopleGoal::PlayerPosition() { return Hero().Host().Position(); }

Ref<AILandMark> PeopleGoal::LandMark(std::string_view id) {
  return BaseSceneManager::instance->GetAILandMarkById(id);
}

Destination PeopleGoal::Beside(Ref<VehicleBase> vehicle) {
  if (!vehicle) return {};
  const ScenePosPair spot = vehicle->GetScenePosPair();
  return spot.scene_id.empty() ? Destination() : Shifted(spot, Random::Real(-3, 3));
}

ScenePosPair PeopleGoal::Shifted(ScenePosPair spot, float dx) {
  constexpr float kMargin = 1.5f;
  spot.pos.x += dx;
  if (const Ref<BaseScene> scene = BaseSceneManager::instance->GetScene(spot.scene_id))
    spot.pos.x = std::min(std::max(spot.pos.x, scene->Area().x + kMargin), scene->Area().xMax() - kMargin);
  return spot;
}

Ref<Object> PeopleGoal::NamedItem(std::string_view id) {
  const Ref<SceneItemID> item = BaseSceneManager::instance->GetSceneItemID(id);
  return item ? Ref<Object>(item->Host()) : nullptr;
}

Ref<Vehicle_BarbecueStall> PeopleGoal::FoodCart(std::string_view vehicleId) {
  const Ref<VehicleBase> vehicle = vehicleId.empty() ? nullptr : PawnManager::instance->GetVehilce(vehicleId);
  return vehicle ? vehicle->Host().Get<Vehicle_BarbecueStall>() : nullptr;
}

Ref<SII_HoldPeople> PeopleGoal::EmptyShopSeat(std::string_view sceneId) {
  const Ref<BaseScene> scene = BaseSceneManager::instance->GetScene(sceneId);
  const Ref<Shop> shop = scene ? scene->Host().GetBelow<Shop>() : nullptr;
  const auto seats = shop ? shop->GetEmptySeats() : std::vector<Ref<SII_HoldPeople>>();
  return seats.empty() ? nullptr : Random::OneOf(seats);
}

Ref<SII_HoldPeople> PeopleGoal::EmptyBarSeat() {
  constexpr int kSeats = 3;
  const int start = Random::Int(0, kSeats);
  for (int i = 0; i < kSeats; ++i) {
    const auto seat = NamedItem<SII_HoldPeople>("beachbar_seat_" + std::to_string((start + i) % kSeats));
    if (seat && !seat->HoldPawn()) return seat;
  }
  return nullptr;
}

// Props

bool HandProp::Take(Ref<PawnController> holder) {
  PutAway();
  const Ref<Object> made = Resources().InstanceObj(_templateId);
  _item = made ? made->Get<HandedItem>() : nullptr;
  if (!_item) return false;
  _holder = holder;
  SetHand(_item);
  return true;
}

void HandProp::PutAway() {
  if (!_holder) return;
  SetHand(nullptr);
  _holder->SetSecondPState(SecondPawnState::None);
  _holder->SetLockIsLeft(false);
  _holder = nullptr;
  if (const Ref<HandedItem> item = std::exchange(_item, nullptr)) Resources().DestoryInstanceObj(item);
}

void HandProp::SetHand(Ref<HandedItem> item) {
  switch (_location) {
    case HandedItem::RIGHT_HAND_:
      return _holder->SetRightHandItem(item);
    case HandedItem::LEFT_HAND_:
      return _holder->SetLeftHandItem(item);
    case HandedItem::BODY_HAND_:
      return _holder->SetBodyHandItem(item);
    case HandedItem::FACE_HAND_:
      return _holder->SetFaceHandItem(item);
  }
}

}  // namespace seaside
