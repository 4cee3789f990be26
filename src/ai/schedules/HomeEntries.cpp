// How townspeople spend the night.
#include "ai/HomeGoals.h"
#include "ai/schedules/ScheduleEntry.h"
#include "core/time/ClockManager.h"
#include "social/roles/Worker.h"

namespace seaside::schedules {

namespace {

// Only goes home.
class GoHomeGoal : public ScheduleEntry {
 public:
  using ScheduleEntry::ScheduleEntry;

 protected:
  void PlanArrival() override { GoHome(_mayRide); }
};

// Goes home, switches the light on, spends some time there, bathes and sleeps. With "late_night", the
// townsperson's role gets a call for a late return.
class InHomeGoal : public GoHomeGoal {
 public:
  InHomeGoal(Ref<AIController> owner, const Json& row)
      : GoHomeGoal(owner, row), _tellsOfLateNight(row.Get("late_night", false)) {}

 private:
  void PlanArrival() override {
    GoHomeGoal::PlanArrival();
    Do([this] {
      const ClockManager& clock = *ClockManager::instance;
      if (const Ref<Worker> role = Role<Worker>()) {
        if (_tellsOfLateNight && clock.IsDeepNight()) role->OnLateNightReturnHome();
        if (clock.IsNight()) role->OnNightReturnHome();
      }
      HomeRound::checkNightAndOpenLight(*_ownerPawn);
    });
  }
  void PlanRound() override {
    if (HomeRound::CanRun(*_ownerPawn)) Add<HomeRound>(_ownerPawn);
  }

  bool _tellsOfLateNight;
};

class XiaoqianHomeGoal : public GoHomeGoal {
 public:
  using GoHomeGoal::GoHomeGoal;

 private:
  void PlanArrival() override {
    GoHomeGoal::PlanArrival();
    Add<PeopleInHome>(_ownerPawn);
  }
};

const EntryKind homeEntries[] = {
    EntryKind::Of<GoHomeGoal>("GoHomeGoal"),
    EntryKind::Of<InHomeGoal>("InHomeGoal"),
    EntryKind::Of<XiaoqianHomeGoal>("XiaoqianHomeGoal"),
};

}  // namespace

}  // namespace seaside::schedules
