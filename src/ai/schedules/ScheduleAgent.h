#pragma once
#include "ai/PeopleStateGoalAgent.h"
#include "engine/base/Json.h"

namespace seaside {

class AIController;

// Plans a townsperson's day each morning, from the rows of the goal list. docs/game/ai.md explains the
// format.
class ScheduleAgent : public PeopleStateGoalAgent {
 public:
  void ReadGoalList(const Json& list) override;
  void ReInitStateGoal() override;
  std::vector<SimpleTimeSection> WorkingHours() const;  // of today
  bool IsWorkingHour() const;                           // now
  std::string WorkingHoursText() const;                 // "09:00 ~ 12:00、13:00 ~ 18:00"

  static std::shared_ptr<InterruptStateGoal> MakeInterrupt(Ref<AIController> owner, const Json& row);

 private:
  void AddFirework();

  Json _list;
};

}  // namespace seaside
