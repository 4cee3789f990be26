/*
 * Supplies the building blocks of townspeople's goals: functions that queue walks, sitting, speech
 * and meals, and queries about time, places, people and seats. Queued steps run later than the
 * planning, so a seat that was free when chosen can be taken on arrival. People keep out of each
 * other's way through _plannedSpot in their PeopleStateGoalAgent: choosing a spot or taking a seat
 * writes it, and everybody else's search reads it together with the walking targets. HandProp
 * lends a person an object and takes it back.
 */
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
#include "social/roles/SimpleWorker.h"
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

void PeopleGoal::GoHome(bool mayRide) {
  const ScenePosPair home = _ownerPawn->Player()->ThisHomePos();
  if (home.scene_id != _ownerPawn->GetScenePosPair().scene_id) GoTo(home, mayRide);
}

// The seat is checked twice. If somebody else holds it now, the walk leads to a spot within 2
// units of it. If it is taken during the walk, the last step does nothing and the person stays
// standing, without a failure. A null seat gives a walk without a target, which fails.
void PeopleGoal::SitOn(Ref<SII_HoldPeople> seat, bool mayRide) {
  constexpr float kWaitsWithin = 2;
  if (IsTaken(seat)) return GoTo(Beside(seat, kWaitsWithin), mayRide);
  GoTo(seat ? Destination(seat->GetScenePosPair()) : std::nullopt, mayRide);
  Do([this, seat] {
    if (seat && !seat->HoldPawn()) seat->ToHoldPawn(_ownerPawn);
  });
}

void PeopleGoal::TakeSeat(Ref<SII_HoldPeople> seat, bool mayRide) {
  // Announces the seat before the walk starts, so that FreeSeat rules it out for the others
  // meanwhile.
  if (seat) PlanSpot(seat->Host().Position());
  GoTo(seat ? Destination(seat->GetScenePosPair()) : std::nullopt, mayRide);
  Add<PeopleUseHoldItem>(_ownerPawn, seat);
}

void PeopleGoal::Pose(SecondPawnState state) {
  Do([this, state] { _ownerPawn->SetSecondPState(state); });
}

void PeopleGoal::CallOut(const char* situation, float seconds) {
  // The line is looked up when the step runs, not when it is planned. If there is none for the
  // situation, no cloud appears.
  Do([=, this] {
    const std::string line =
        DialogContentManager::GetDialogContentStrByScene(situation, _ownerPawn->Player());
    if (!line.empty()) _ownerPawn->ShowDialogCloud(line, seconds);
  });
}

// The food is in the bag as soon as the plan is made, while the eating is queued: three portions
// add three items now and three goals that use them up in turn.
void PeopleGoal::EatNew(const std::string& itemId, int portions) {
  for (int i = 0; i < portions; ++i) {
    _ownerPawn->Player()->MainBeg()->AddItem(std::make_shared<BegItem>(itemId, _ownerPawn->Player()));
    Add<PeopleEatItem>(_ownerPawn, itemId);
  }
}

// Its owner

void PeopleGoal::WelcomeCustomer() {
  constexpr float kInSight = 3;
  std::optional<AIMsg> news = _ownerPawn->CheckAndUseAiMsg(AIMsg::kNewCustomer);
  const Ref<SimpleWorker> role = news ? Role<SimpleWorker>() : nullptr;
  // Without a role that has welcome lines the news is dropped, not put back.
  if (!role || role->WelcomeDialogList().empty()) return;
  const auto customer = std::any_cast<Ref<PawnController>>(news->msg_content);
  if (!customer) return;
  const Vec3 where = customer->Host().Position();
  // Puts the message back, so that a later call can greet the customer once they are within 3
  // units.
  if (Length(where - Position()) > kInSight) return _ownerPawn->AddAIMsg(std::move(*news));  // still coming
  _ownerPawn->ShowDialogCloud(Random::OneOf(role->WelcomeDialogList()), 3);
  Face(where.x);
  _ownerPawn->Greet();
}

Ref<VehicleBase> PeopleGoal::OwnVehicle() const {
  const PlayerState& person = *_ownerPawn->Player();
  return person.VechileCount() > 0 ? person.GetVehicle(0) : nullptr;
}

bool PeopleGoal::IsAt(std::string_view landmarkId) const {
  const Ref<AILandMark> place = LandMark(landmarkId);
  return place && place->CheckIsIn(_ownerPawn);
}

bool PeopleGoal::IsNow(std::string_view blackBoardKey) const {
  const Ref<GoalAgent> agent = _ownerPawn->TGoalAgent();
  const auto* window = agent ? agent->GetBlackBoardVal<SimpleTimeSection>(blackBoardKey) : nullptr;
  return window && IsNow(*window);
}

bool PeopleGoal::IsWorkTime() const {
  // Lovers have a window of their own under another key, and the general one isn't tried when it
  // is missing.
  return IsNow(_ownerPawn->Player()->IsLover() ? "work_time_lover" : "work_time");
}

// Can be const because it writes to the agent, not to the goal. For a person without such an agent
// nothing is announced.
void PeopleGoal::PlanSpot(Vec3 spot) const {
  if (const Ref<PeopleStateGoalAgent> day = Role<PeopleStateGoalAgent>()) day->_plannedSpot = spot;
}

std::vector<Vec3> PeopleGoal::OthersSpots() const {
  std::vector<Vec3> spots;
  for (const Ref<PlayerState>& other : PawnManager::instance->DirectAllPawns()) {
    if (!other || other == _ownerPawn->Player()) continue;
    // Each person can count twice. The target shows where they are going now, the planned spot
    // where they will go once a queued walk begins. The owner is skipped, or their own last plan
    // would push them aside.
    spots.push_back(other->Controller()->TargetPos());
    const Ref<PeopleStateGoalAgent> day = other->Host().Get<PeopleStateGoalAgent>();
    if (day && day->_plannedSpot) spots.push_back(*day->_plannedSpot);
  }
  return spots;
}

Destination PeopleGoal::PointOf(std::string_view landmarkId) const { return PointOf(LandMark(landmarkId)); }

Destination PeopleGoal::PointOf(Ref<AILandMark> landmark) const {
  if (!landmark) return std::nullopt;
  const WorldRect stretch = landmark->GetRect();
  // A scene item that shares the landmark's id counts as a thing to keep away from.
  const Ref<Object> sight = NamedItem(landmark->AILandMarkId());  // a campfire, say
  return FreeSpot(landmark->Random_SPP(), stretch.x, stretch.xMax(),
                  sight ? std::vector{sight->Position()} : std::vector<Vec3>());
}

Destination PeopleGoal::Beside(Ref<SceneItem> thing, float reach) const {
  const ScenePosPair spot = thing ? thing->GetScenePosPair() : ScenePosPair();
  // No thing, or one outside of all places, gives no target, and a walk there fails.
  if (spot.scene_id.empty()) return {};
  // Both ends pass through Shifted, so near the edge of the place the stretch is shorter than
  // twice the reach.
  return FreeSpot(Shifted(spot, Random::Real(-reach, reach)), Shifted(spot, -reach).pos.x,
                  Shifted(spot, reach).pos.x, {},
                  thing->Host().AllBelow<SII_HoldPeople>());  // of a food cart
}

ScenePosPair PeopleGoal::FreeSpot(ScenePosPair spot, float from, float to, std::vector<Vec3> things,
                                  std::vector<Ref<SII_HoldPeople>> seats) const {
  constexpr float kApart = 0.7f, kSeatWidth = 0.45f, kStep = 0.25f, kLevel = 1;
  std::ranges::copy(OthersSpots(), std::back_inserter(things));
  if (const Ref<BaseScene> scene = BaseSceneManager::instance->GetScene(spot.scene_id))
    std::ranges::copy(scene->AllChairs(), std::back_inserter(seats));
  // The room at x, from 0.7 downwards. The cap is what ends the search, since anything beyond it
  // is equally good.
  const auto room = [&](float x) {
    float least = kApart;
    const auto keepOff = [&](Vec3 thing, float width) {
      // Things a unit or more higher or lower are on another level and don't count. The width is
      // the distance from which a thing no longer matters: a seat 0.2 away leaves 0.2 + 0.7 - 0.45
      // = 0.45, and one 0.45 away leaves the full 0.7.
      if (std::abs(thing.y - spot.pos.y) < kLevel)
        least = std::min(least, std::abs(thing.x - x) + kApart - width);
    };
    for (const Vec3 thing : things) keepOff(thing, kApart);
    for (const Ref<SII_HoldPeople>& seat : seats)
      if (seat) keepOff(seat->Host().Position(), kSeatWidth);
    return least;
  };
  // In a crowd, the spot with the most room around it
  const float start = spot.pos.x;
  float most = room(start);
  // Only a strictly better spot replaces the present one, so of two equal ones the nearer wins.
  // The stretch limits the alternatives but not the given spot, which stays if nothing better is
  // found.
  for (float aside = kStep; most < kApart && aside < to - from; aside += kStep)
    for (const float x : {start + aside, start - aside})
      if (x >= from && x <= to && room(x) > most) {
        most = room(x);
        spot.pos.x = x;
      }
  // Asking for a spot therefore already reserves it. A caller that asks and then doesn't go there
  // leaves the others avoiding it until the plan changes.
  PlanSpot(spot.pos);
  return spot;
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

// Keeps 1.5 units from both edges: in an area from 0 to 40, a shift from 39 by 3 ends at 38.5. In
// an area narrower than 3 units the right-hand limit wins; std::clamp isn't defined for such
// crossed limits.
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

bool PeopleGoal::IsTaken(Ref<SII_HoldPeople> seat) const {
  return seat && seat->HoldPawn() && seat->HoldPawn() != _ownerPawn;
}

Ref<SII_HoldPeople> PeopleGoal::FreeSeat(std::vector<Ref<SII_HoldPeople>> seats) const {
  constexpr float kWidth = 0.45f, kLevel = 1;
  // The others' spots are collected once for the whole list. A seat is dropped if anybody sits on
  // it, the owner included, or if somebody else's target or plan lies within 0.45 units sideways
  // and one in height.
  std::erase_if(seats, [&, taken = OthersSpots()](const Ref<SII_HoldPeople>& seat) {
    if (!seat || seat->HoldPawn()) return true;
    const Vec3 place = seat->Host().Position();
    return std::ranges::any_of(taken, [&](Vec3 spot) {
      return std::abs(spot.x - place.x) < kWidth && std::abs(spot.y - place.y) < kLevel;
    });
  });
  return seats.empty() ? nullptr : Random::OneOf(seats);
}

Ref<SII_HoldPeople> PeopleGoal::EmptyShopSeat(std::string_view sceneId) const {
  const Ref<BaseScene> scene = BaseSceneManager::instance->GetScene(sceneId);
  const Ref<Shop> shop = scene ? scene->Host().GetBelow<Shop>() : nullptr;
  return shop ? FreeSeat(shop->GetEmptySeats()) : nullptr;
}

Ref<SII_HoldPeople> PeopleGoal::EmptyBarSeat() const {
  std::vector<Ref<SII_HoldPeople>> stools;
  // The number of stools found so far is the next number to look for. They have to be numbered
  // from 0 without a gap, as the first missing one ends the search.
  while (const auto stool = NamedItem<SII_HoldPeople>("beachbar_seat_" + std::to_string(stools.size())))
    stools.push_back(stool);
  return FreeSeat(std::move(stools));
}

// Props

bool HandProp::Take(Ref<PawnController> holder) {
  // Returns whatever this prop lent before, so it doesn't hold two objects at once.
  PutAway();
  const Ref<Object> made = Resources().InstanceObj(_templateId);
  _item = made ? made->Get<HandedItem>() : nullptr;
  if (!_item) return false;
  // Has to be set before SetHand, which works on _holder.
  _holder = holder;
  SetHand(_item);
  return true;
}

void HandProp::PutAway() {
  // A set holder marks that something is lent, so repeated calls do nothing.
  if (!_holder) return;
  // The hand is emptied while the holder is still known, and before the object is destroyed, so
  // that no hand keeps an object that is gone.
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
