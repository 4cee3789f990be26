#pragma once
#include "ai/PeopleGoal.h"

// Parts of a working day, for schedules and goal lists.
namespace seaside {

// Takes the seat at the work place.
class SitInWorkPlace : public PeopleGoal {
 public:
  explicit SitInWorkPlace(Ref<AIController> owner) : PeopleGoal(owner, "sit_in_work_place") {}
  void Schedule() override;
};

// Sweeps a little, or walks a few steps.
class SweepRound : public PeopleGoal {
 public:
  SweepRound(Ref<AIController> owner, std::string landmarkId)
      : PeopleGoal(owner, "sweep_round"), _landmarkId(std::move(landmarkId)) {}
  void Schedule() override;

 private:
  std::string _landmarkId;
};

// Sweeps a landmark for some game seconds, counted from the creation of the goal.
class CleanInLandMark : public PeopleGoal {
 public:
  static constexpr const char* kBroom = "hand_sao_ba";

  CleanInLandMark(Ref<AIController> owner, std::string landmarkId, int seconds);
  void Schedule() override;
  void Tick(float deltaTime) override;
  void OnExit() override { _handItem.PutAway(); }

 private:
  std::string _landmarkId;
  int _need_seconds, _start_timestamp;
  HandProp _handItem{kBroom, HandedItem::RIGHT_HAND_};
};

// Spends a while in the music shop: at the counter, or playing the piano.
class MusicShopRound : public PeopleGoal {
 public:
  explicit MusicShopRound(Ref<AIController> owner) : PeopleGoal(owner, "music_shop_round") {}
  void Schedule() override;
};

// Goes to the bus and starts the service where it was parked.
class BoardBus : public PeopleGoal {
 public:
  BoardBus(Ref<AIController> owner, bool mayRide) : PeopleGoal(owner, "board_bus"), _mayRide(mayRide) {}
  void Schedule() override;

 private:
  bool _mayRide;
};

// Lets people on and off.
class BusStop : public PeopleGoal {
 public:
  explicit BusStop(Ref<AIController> owner) : PeopleGoal(owner, "bus_stop") {}
  void Schedule() override;
  void Tick(float deltaTime) override;
};

// Drives to the next stop and waits there.
class BusLeg : public PeopleGoal {
 public:
  explicit BusLeg(Ref<AIController> owner) : PeopleGoal(owner, "bus_leg") {}
  void Schedule() override;
};

// Delivers an order: first to the shop, then to the customer's present position.
class DeleveryTrip : public PeopleGoal {
 public:
  explicit DeleveryTrip(Ref<AIController> owner) : PeopleGoal(owner, "delevery_trip") {}
  void Schedule() override;

  static void SetOnDuty(AIController& courier, bool isOnDuty);
  static bool FindOrder(AIController& courier);  // returns true if the courier has an order
};

// The boatman sails to a dock and waits for passengers in the boat.
class MoorAtDock : public PeopleGoal {
 public:
  MoorAtDock(Ref<AIController> owner, std::string landmarkId)
      : PeopleGoal(owner, "moor_at_dock"), _landmarkId(std::move(landmarkId)) {}
  void Schedule() override;

 private:
  std::string _landmarkId;
};

}  // namespace seaside
