#pragma once
#include "ai/PeopleGoal.h"
#include "core/time/SimpleTimeSection.h"

namespace seaside {

// An entry of a townsperson's schedule. It doesn't end by itself: when its children are done, or one has
// failed, it plans the next round, until the agent changes to another entry.
class StateGoal : public PeopleGoal {
 public:
  using WeekDays = std::optional<std::vector<int>>;  // 0 is Monday; no value means every day

  StateGoal(Ref<AIController> owner, SimpleTimeSection window, WeekDays weekDays = {});

  bool CheckIsInTimeSection(const SimpleTime& time, int weekDay) const;
  bool IsInFree() const { return _isInFree; }  // interrupt goals may interrupt it now
  bool CanChangeToOtherGoal() const { return _canChangeToOtherGoal; }
  void Tick(float deltaTime) override;

 protected:
  virtual void PlanRound() {}

  SimpleTimeSection _time_section;
  WeekDays _week_day_list;
  bool _isInFree = false, _canChangeToOtherGoal = true;
};

// A goal that can interrupt a free schedule entry for a while.
class InterruptStateGoal : public PeopleGoal {
 public:
  using PeopleGoal::PeopleGoal;
  virtual float GetProperty() { return 0.5f; }  // the chance that it starts, for each game minute
};

}  // namespace seaside
