#pragma once
#include "ai/AIController.h"
#include "ai/GoalBase.h"
#include "engine/scene/Object.h"
#include "player/tools/HandedItem.h"

#include <optional>
#include <string_view>

namespace seaside {

class AILandMark;
class SceneItem;
class SimpleTimeSection;
class Vehicle_BarbecueStall;

// The target of a walk. A walk without a target fails.
using Destination = std::optional<ScenePosPair>;

// The base of townspeople's goals, with functions for planning them.
class PeopleGoal : public GoalBase {
 public:
  explicit PeopleGoal(Ref<AIController> owner, std::string goalId = "people")
      : GoalBase(std::move(goalId)), _ownerPawn(owner) {}

 protected:
  // ---- Each of these adds children
  void WalkTo(Destination target) { GoTo(std::move(target), false); }
  // Walks if the townsperson has no vehicle.
  void RideTo(Destination target) { GoTo(std::move(target), true); }
  void GoTo(Destination target, bool mayRide);
  void GoHome(bool mayRide);  // whoever is at home already stays where they are, as after a load
  void SitOn(Ref<SII_HoldPeople> seat, bool mayRide = false);     // waits beside it while it is taken
  void TakeSeat(Ref<SII_HoldPeople> seat, bool mayRide = false);  // if the seat is taken on arrival, fails
  void Pose(SecondPawnState state);
  // Says one of the townsperson's lines for the situation to everybody near.
  void CallOut(const char* situation = "stall_shout", float seconds = 3);
  void EatNew(const std::string& itemId, int portions);  // gets the food for free, at once

  // ---- The townsperson
  template <class T>
  Ref<T> Role() const {
    return _ownerPawn->Host().Get<T>();
  }
  Vec3 Position() const { return _ownerPawn->Host().Position(); }
  void Face(float x) { _ownerPawn->SetIsLeft(Position().x > x); }
  void WelcomeCustomer();  // as soon as somebody who has come into the shop is near
  Ref<VehicleBase> OwnVehicle() const;
  bool IsAt(std::string_view landmarkId) const;
  // Whether it is that time of day; false if the key is missing.
  bool IsNow(std::string_view blackBoardKey) const;
  bool IsWorkTime() const;
  // A random point of the landmark, or not far from the thing. It is different each time, and half a step
  // away from whoever sits, stands or walks there, and from seats, which are for others.
  Destination PointOf(std::string_view landmarkId) const;
  Destination PointOf(Ref<AILandMark> landmark) const;
  Destination Beside(Ref<SceneItem> thing, float reach = 3) const;
  // The spot itself, or the nearest one in the stretch that is far enough from the things, from all others,
  // and from seats: those given here and those that the place was built with.
  ScenePosPair FreeSpot(ScenePosPair spot, float from, float to, std::vector<Vec3> things = {},
                        std::vector<Ref<SII_HoldPeople>> seats = {}) const;
  std::vector<Vec3> OthersSpots() const;  // where all the others stand, and where they are going
  void PlanSpot(Vec3 spot) const;         // tells the others

  // ---- The town
  static bool IsNow(const SimpleTimeSection& window);
  static int64_t Now();  // the game clock's second
  static Vec3 PlayerPosition();
  static Ref<AILandMark> LandMark(std::string_view id);
  static ScenePosPair Shifted(ScenePosPair spot, float dx);  // stays inside the place
  static Ref<Object> NamedItem(std::string_view id);
  template <class T>
  static Ref<T> NamedItem(std::string_view id) {
    const Ref<Object> item = NamedItem(id);
    return item ? item->Get<T>() : nullptr;
  }
  static Ref<Vehicle_BarbecueStall> FoodCart(std::string_view vehicleId);
  bool IsTaken(Ref<SII_HoldPeople> seat) const;  // by somebody else
  // A random seat on which nobody sits and to which nobody walks, or none.
  Ref<SII_HoldPeople> FreeSeat(std::vector<Ref<SII_HoldPeople>> seats) const;
  Ref<SII_HoldPeople> EmptyShopSeat(std::string_view sceneId) const;
  Ref<SII_HoldPeople> EmptyBarSeat() const;

  Ref<AIController> _ownerPawn;
};

// An object that a goal puts into a hand for a while: a book, a broom, a fishing rod.
class HandProp {
 public:
  HandProp(std::string templateId, HandedItem::HandItemLocation location)
      : _templateId(std::move(templateId)), _location(location) {}

  bool Take(Ref<PawnController> holder);  // returns false if there is no such object
  void PutAway();                         // removes the object and frees the arms and the facing

 private:
  void SetHand(Ref<HandedItem> item);

  std::string _templateId;
  HandedItem::HandItemLocation _location;
  Ref<PawnController> _holder;
  Ref<HandedItem> _item;
};

}  // namespace seaside
