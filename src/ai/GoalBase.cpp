/*
 * Runs goals as trees: each goal works through its children in order, and a parent's Tick drives
 * the current child. OnBegin plans the children, and later ticks begin, run and pass over them one
 * at a time. A failed child fails its parent, unless the parent works in rounds through
 * NeedsNextRound. The leaves at the end call a function or wait for a time.
 */
#include "ai/GoalBase.h"

#include "ai/GoalAgent.h"
#include "core/Game.h"
#include "engine/base/Random.h"
#include "engine/scene/Object.h"

namespace seaside {

void GoalBase::OnBegin(Ref<Object> gameObj) {
  _gameObj = gameObj;
  // Set before planning, so that Schedule can already fail or finish the goal.
  _goalStatus = GoalStatus::RUNNING;
  Schedule();
  if (IsRunning()) OnEnter();
}

void GoalBase::Schedule() { ClearChildren(); }

void GoalBase::Tick(float deltaTime) {
  // A goal without children keeps running until its own code ends it.
  if (_childGoals.empty()) return;
  const Ptr child = TChildGoal();  // its Tick can cancel this goal
  if (!child) {
    if (_childGoalFinishedIsFinished) Finish();
    return;
  }
  switch (child->_goalStatus) {
    case GoalStatus::NOT_RUNNIN:
      return child->OnBegin(_gameObj);
    case GoalStatus::RUNNING:
      return child->Tick(deltaTime);
    case GoalStatus::FINISHED:
      ++_thisGoalIdx;
      return;
    case GoalStatus::FAILED:
      return Fail();
  }
}

bool GoalBase::NeedsNextRound(float deltaTime) {
  // With no children left, the base Tick would finish this goal, so it is skipped then.
  if (!CheckIsFinishedChildGoals()) GoalBase::Tick(deltaTime);
  if (!IsRunning()) return false;  // the child has ended this goal
  // Catches the failure right after the child's tick; the base Tick would pass it on to this goal
  // in the next frame.
  if (!CheckIsFinishedChildGoals() && _childGoals[_thisGoalIdx]->_goalStatus != GoalStatus::FAILED)
    return false;
  ForceCancelChildGoal();
  return true;
}

void GoalBase::SetTGoalStatus(GoalStatus status) {
  if (std::exchange(_goalStatus, status) == status) return;
  if (status == GoalStatus::FAILED) OnFailed();
  if (status == GoalStatus::FINISHED) OnFinished();
}

void GoalBase::OnFinished() {
  OnExit();
  if (const Ptr child = TChildGoal()) child->OnExit();
}

void GoalBase::ForceCancel() {
  if (!IsRunning()) return;
  // Changed before the exit steps, so a second cancel from inside them does nothing.
  _goalStatus = GoalStatus::NOT_RUNNIN;
  // Held here because OnExit may change the list of children.
  const Ptr child = TChildGoal();
  OnExit();
  if (child) child->ForceCancel();
  ClearChildren();
}

void GoalBase::ForceCancelChildGoal() {
  if (const Ptr child = TChildGoal()) child->ForceCancel();
  ClearChildren();
}

void GoalBase::AddChildGoal(Ptr goal) {
  goal->_fatherGoal = this;
  _childGoals.push_back(std::move(goal));
}

void GoalBase::ClearChildren() {
  _childGoals.clear();
  _thisGoalIdx = 0;
}

void GoalBase::Do(std::function<void()> step) {
  Add<DelegateGoal>([step = std::move(step)](Ref<GoalAgent>, GoalBase&) {
    step();
    return true;
  });
}
void GoalBase::Wait(float seconds) { Add<WaitTimeGoal>(seconds); }
void GoalBase::Wait(float least, float most) { Add<WaitRandomTimeGoal>(least, most); }
void GoalBase::WaitGameSeconds(int least, int limit) { Add<WaitGameSecondsGoal>(Random::Int(least, limit)); }

// The building blocks

void DelegateGoal::OnBegin(Ref<Object> gameObj) {
  GoalBase::OnBegin(gameObj);
  try {
    if (_callback && _callback(gameObj ? gameObj->Get<GoalAgent>() : nullptr, *this))
      Finish();
    else
      Fail();
  } catch (...) {
    Fail();  // else the parent would wait for it forever
    throw;
  }
}

void WaitTimeGoal::Tick(float deltaTime) {
  _accTime += deltaTime;
  if (_setTime <= _accTime) Finish();
}

WaitRandomTimeGoal::WaitRandomTimeGoal(float least, float most) : WaitTimeGoal(Random::Real(least, most)) {
  _goalID = "wait_random_time";
}

void WaitToTimeStampGoal::Tick(float) {
  if (GameSeconds() >= _timeStamp) Finish();
}

// The extra 1 makes up for the second that has already begun: 5 seconds from 100 end at 106, since
// 105 could come too early.
WaitGameSecondsGoal::WaitGameSecondsGoal(int seconds) : WaitToTimeStampGoal(GameSeconds() + seconds + 1) {}

}  // namespace seaside
