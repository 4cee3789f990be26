/*
 * Turns a time window and optional weekdays into a schedule entry that plans round after round.
 */
#include "ai/StateGoal.h"

#include "engine/base/Lists.h"

#include <algorithm>

namespace seaside {

StateGoal::StateGoal(Ref<AIController> owner, SimpleTimeSection window, WeekDays weekDays)
    : PeopleGoal(owner, "state_goal"), _time_section(std::move(window)), _week_day_list(std::move(weekDays)) {
  // The window keeps just the time of day; weekdays are matched separately through _week_day_list.
  _time_section.start.Day = _time_section.end.Day = 0;
  _childGoalFinishedIsFinished = false;
}

bool StateGoal::CheckIsInTimeSection(const SimpleTime& time, int weekDay) const {
  return _time_section.CheckIsInSection(time) && (!_week_day_list || Contains(*_week_day_list, weekDay));
}

void StateGoal::Tick(float deltaTime) {
  if (NeedsNextRound(deltaTime)) PlanRound();
}

}  // namespace seaside
