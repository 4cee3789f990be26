#pragma once
#include "ai/AIController.h"
#include "ai/GoalBase.h"
#include "engine/scene/Object.h"
#include "player/tools/HandedItem.h"

#include <optional>
#include <string_view>

namespace seaside {

class AILandMark;
class SimpleTimeSection;
class Vehicle_BarbecueStall;

// A spot to go to. A walk without one fails.
using Destination = std::optional<ScenePosPair>;

// A goal of a townsperson, and the words in which its plans are written.
class PeopleGoal : public GoalBase {
 public:
  explicit PeopleGoal(Ref<AIController> owner, std::string goalId = "people")
      : GoalBase(std::move(goalId)), _ownerPawn(owner) {}

 protected:
  // ---- Each of these adds children
  void WalkTo(Destination target) { GoTo(std::move(target), false); }
  void RideTo(Destination target) { GoTo(std::move(target), true); }  // on foot if it owns no vehicle
  void GoTo(Destination target, bool mayRide);
  void SitOn(Ref<SII_HoldPeople> seat);  // walks there; when it is taken by then, it stands beside it
  void TakeSeat(Ref<SII_HoldPeople> seat, bool mayRide = false);  // the same, but then it fails
  void Pose(SecondPawnState state);
  void CallOut();                                        // a line of a stall keeper
  void EatNew(const std::string& itemId, int portions);  // which it gets for nothing, at once

  // ---- Its owner
  template <class T>
  Ref<T> Role() const {
    return _ownerPawn->Host().Get<T>();
  }
  Vec3 Position() const { return _ownerPawn->Host().Position(); }
  void Face(float x) { _ownerPawn->SetIsLeft(Position().x > x); }
  void SayStallLine();
  Ref<VehicleBase> OwnVehicle() const;
  bool IsNow(std::string_view blackBoardKey) const;  // the window of that name; false without one
  bool IsWorkTime() const;

  // ---- The town
  static bool IsNow(const SimpleTimeSection& window);
  static int Now();  // the game clock's stamp
  static Vec3 PlayerPosition();
  static Ref<AILandMark> LandMark(std::string_view id);
  static Destination PointOf(std::string_view landmarkId);   // a new one each time
  static Destination Beside(Ref<VehicleBase> vehicle);       // up to three units off
  static ScenePosPair Shifted(ScenePosPair spot, float dx);  // but not out of its place
  static Ref<Object> NamedItem(std::string_view id);
  template <class T>
  static Ref<T> NamedItem(std::string_view id) {
    const Ref<Object> item = NamedItem(id);
    return item ? item->Get<T>() : nullptr;
  }
  static Ref<Vehicle_BarbecueStall> FoodCart(std::string_view vehicleId);
  // A free one, by chance; none when all are taken.
  static Ref<SII_HoldPeople> EmptyShopSeat(std::string_view sceneId);
  static Ref<SII_HoldPeople> EmptyBarSeat();

  Ref<AIController> _ownerPawn;
};

// What a goal puts into a hand for a while: a book, a broom, a rod.
class HandProp {
 public:
  HandProp(std::string templateId, HandedItem::HandItemLocation location)
      : _templateId(std::move(templateId)), _location(location) {}

  bool Take(Ref<PawnController> holder);  // false when there is no such thing
  void PutAway();                         // and the holder's arms and facing are free again

 private:
  void SetHand(Ref<HandedItem> item);

  std::string _templateId;
  HandedItem::HandItemLocation _location;
  Ref<PawnController> _holder;
  Ref<HandedItem> _item;
};

}  // namespace seaside
