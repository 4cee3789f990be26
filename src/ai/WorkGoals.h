#pragma once
#include "ai/PeopleGoal.h"

// Pieces of a working day, for schedules and goal lists alike.
namespace seaside {

// Onto the seat of its work place, unless it is there.
class SitInWorkPlace : public PeopleGoal {
 public:
  explicit SitInWorkPlace(Ref<AIController> owner) : PeopleGoal(owner, "sit_in_work_place") {}
  void Schedule() override;
};

// A few strokes of the broom, or some steps on.
class SweepRound : public PeopleGoal {
 public:
  SweepRound(Ref<AIController> owner, std::string landmarkId)
      : PeopleGoal(owner, "sweep_round"), _landmarkId(std::move(landmarkId)) {}
  void Schedule() override;

 private:
  std::string _landmarkId;
};

// Sweeps a landmark for some game seconds, which count from its making.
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

// A while in the music shop: at the counter, or a piece on its piano.
class MusicShopRound : public PeopleGoal {
 public:
  explicit MusicShopRound(Ref<AIController> owner) : PeopleGoal(owner, "music_shop_round") {}
  void Schedule() override;
};

// To the bus of its role, and into service with it.
class BoardBus : public PeopleGoal {
 public:
  BoardBus(Ref<AIController> owner, bool mayRide) : PeopleGoal(owner, "board_bus"), _mayRide(mayRide) {}
  void Schedule() override;

 private:
  bool _mayRide;
};

// On to the next stop, and a halt there.
class BusLeg : public PeopleGoal {
 public:
  explicit BusLeg(Ref<AIController> owner) : PeopleGoal(owner, "bus_leg") {}
  void Schedule() override;
};

// The courier's order: to the shop, then to where the customer is now.
class DeleveryTrip : public PeopleGoal {
 public:
  explicit DeleveryTrip(Ref<AIController> owner) : PeopleGoal(owner, "delevery_trip") {}
  void Schedule() override;

  static void SetOnDuty(AIController& courier, bool isOnDuty);
  static bool FindOrder(AIController& courier);  // true when it has one now
};

// The boatman sails to a dock, and sits down in his boat to wait for passengers.
class MoorAtDock : public PeopleGoal {
 public:
  MoorAtDock(Ref<AIController> owner, std::string landmarkId)
      : PeopleGoal(owner, "moor_at_dock"), _landmarkId(std::move(landmarkId)) {}
  void Schedule() override;

 private:
  std::string _landmarkId;
};

}  // namespace seaside
