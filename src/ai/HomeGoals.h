#pragma once
#include "ai/PeopleGoal.h"

namespace seaside {

class HouseState;
class SII_Bath;

// The next thing that one does in the house where one is: a bath or the night's sleep when the blackboard's
// "shower_time" or "sleep_time" has come, else a while on a seat or in a corner.
class HomeRound : public PeopleGoal {
 public:
  explicit HomeRound(Ref<AIController> owner) : PeopleGoal(owner, "home_round") {}
  void Schedule() override;

  static bool CanRun(AIController& owner);  // it is in a house with room to move
  // At night, and not before the player's eyes: switches on the nearest lamp of the house.
  static void checkNightAndOpenLight(AIController& owner);

 private:
  void PlanNight(const HouseState& house);
  void PlanPottering(HouseState& house);
};

// Round after round at home, until it is cancelled.
class PeopleInHome : public PeopleGoal {
 public:
  explicit PeopleInHome(Ref<AIController> owner) : PeopleGoal(owner, "people_in_home") {}
  void OnEnter() override;
  void Tick(float deltaTime) override;
};

// Goes to bed in the house where it is, until six and as many minutes as it is now.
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
