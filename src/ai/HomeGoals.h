#pragma once
#include "ai/PeopleGoal.h"

namespace seaside {

class HouseState;
class SII_Bath;

// The next activity in a house: a bath or the night's sleep if it is time for that ("shower_time" and
// "sleep_time" on the blackboard), else a while on a seat or in a corner.
class HomeRound : public PeopleGoal {
 public:
  explicit HomeRound(Ref<AIController> owner) : PeopleGoal(owner, "home_round") {}
  void Schedule() override;

  static bool CanRun(AIController& owner);  // whether the owner is in a house with room to move
  // At night, switches on the lamp nearest to the owner. While the player is in the house, others never do.
  static void checkNightAndOpenLight(PawnController& owner);

 private:
  void PlanNight(const HouseState& house);
  void PlanPottering(HouseState& house);
};

// Repeats activities at home until cancelled.
class PeopleInHome : public PeopleGoal {
 public:
  explicit PeopleInHome(Ref<AIController> owner) : PeopleGoal(owner, "people_in_home") {}
  void OnEnter() override;
  void Tick(float deltaTime) override;
};

// Sleeps in the present house until 6 o'clock plus the present minutes.
class PeopleInHomeSleep : public PeopleGoal {
 public:
  explicit PeopleInHomeSleep(Ref<AIController> owner) : PeopleGoal(owner, "people_in_home_sleep") {}
  void Schedule() override;
};

class InHomeBath : public PeopleGoal {
 public:
  InHomeBath(Ref<AIController> owner, Ref<SII_Bath> bath, int gameSeconds);
  void Schedule() override;
  void OnExit() override;

 private:
  Ref<SII_Bath> _bath;
  int _need_seconds;
};

}  // namespace seaside
