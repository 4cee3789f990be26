#include "ai/StateGoal.h"

#include <algorithm>

namespace seaside {

StateGoal::StateGoal(Ref<AIController> owner, SimpleTimeSection window, WeekDays weekDays)
    : PeopleGoal(owner, "state_goal"), _time_section(std::move(window)), _week_day_list(std::move(weekDays)) {
  _time_section.start.Day = _time_section.end.Day = 0;
  _childGoalFinishedIsFinished = false;
}

bool StateGoal::CheckIsInTimeSection(const SimpleTime& time, int weekDay) const {
  return _time_section.CheckIsInSection(time) &&
         (!_week_day_list || std::ranges::count(*_week_day_list, weekDay) > 0);
}

// A failed child must not fail the entry, or it would miss its exit step when the agent turns away.
void StateGoal::Tick(float deltaTime) {
  PeopleGoal::Tick(deltaTime);
  if (!IsRunning()) return;  // what the child did made the agent turn away
  const Ptr child = TChildGoal();
  if (child && child->TGoalStatus() != GoalStatus::FAILED) return;
  ForceCancelChildGoal();
  PlanRound();
}

}  // namespace seaside
