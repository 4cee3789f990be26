#pragma once
#include "ai/GoalAgent.h"
#include "engine/base/Vector.h"

#include <optional>

namespace seaside {

class InterruptStateGoal;
class StateGoal;

// Runs a townsperson's day: the first schedule entry whose time has come, unless an interrupt goal is
// running.
class PeopleStateGoalAgent : public GoalAgent {
 public:
  void Init() override;
  void TickChangeBigGoal() override;
  void ChangeToBigGoal(GoalBase::Ptr) override {}
  void ForceCancelThisBigGoal() override;
  void Tick(float deltaTime) override;
  virtual void minuteUpdate();     // may start an interrupt goal
  virtual void ReInitStateGoal();  // drops the present goal; overrides then plan the day anew

  std::shared_ptr<StateGoal> ThisStateGoal() const { return _thisStateGoal; }
  std::shared_ptr<InterruptStateGoal> ThisInterruptGoal() const { return _thisInterruptStateGoal; }
  std::shared_ptr<StateGoal> GetInTimeStateGoal() const;
  GoalBase::Ptr RunningGoal() const override;

  std::vector<std::shared_ptr<StateGoal>> _allStateGoalList;               // earlier entries have priority
  std::vector<std::shared_ptr<InterruptStateGoal>> _allInterruptGoalList;  // earlier entries have priority

  // Where the present plan leads. Several people can plan the same stretch before the first walks there.
  std::optional<Vec3> _plannedSpot;

  void Describe(Fields& fields) override;

 private:
  std::shared_ptr<StateGoal> _thisStateGoal;
  std::shared_ptr<InterruptStateGoal> _thisInterruptStateGoal;
  bool _debug = false;  // logs each choice
};

}  // namespace seaside
