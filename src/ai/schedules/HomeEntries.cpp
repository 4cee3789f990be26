// How townspeople spend the night.
#include "ai/HomeGoals.h"
#include "ai/schedules/ScheduleEntry.h"
#include "characters/state/PlayerState.h"
#include "core/time/ClockManager.h"
#include "homes/furniture/SII_HoldPeople.h"
#include "social/roles/Worker.h"

namespace seaside::schedules {

namespace {

// Only goes home.
class GoHomeGoal : public ScheduleEntry {
 public:
  using ScheduleEntry::ScheduleEntry;

 protected:
  void PlanArrival() override { GoTo(_ownerPawn->Player()->ThisHomePos(), _mayRide); }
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

// Sleeps outdoors, in the bed that "item" names.
class SleepGoal : public ScheduleEntry {
 public:
  SleepGoal(Ref<AIController> owner, const Json& row)
      : ScheduleEntry(owner, row), _bedId(row.At("item").AsText()) {}

 private:
  void PlanArrival() override {
    if (const Ref<SII_HoldPeople> bed = NamedItem<SII_HoldPeople>(_bedId)) RideTo(bed->GetScenePosPair());
    Do([this] { LieDown(); });
  }
  void PlanRound() override { LieDown(); }

  // Stays awake while somebody else lies there.
  void LieDown() {
    const Ref<SII_HoldPeople> bed = NamedItem<SII_HoldPeople>(_bedId);
    if (bed && !_ownerPawn->IsInSleep()) bed->ToHoldPawn(_ownerPawn);
  }

  std::string _bedId;
};

const EntryKind homeEntries[] = {
    EntryKind::Of<GoHomeGoal>("GoHomeGoal"),
    EntryKind::Of<InHomeGoal>("InHomeGoal"),
    EntryKind::Of<XiaoqianHomeGoal>("XiaoqianHomeGoal"),
    EntryKind::Of<SleepGoal>("SleepGoal"),
};

}  // namespace

}  // namespace seaside::schedules
