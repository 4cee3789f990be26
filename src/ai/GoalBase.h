#pragma once
#include "engine/base/Ref.h"

#include <functional>
#include <memory>
#include <string>
#include <vector>

namespace seaside {

class GoalAgent;
class Object;

enum class GoalStatus { NOT_RUNNIN, RUNNING, FINISHED, FAILED };

// Something a townsperson or an animal sets out to do. When it begins it plans a list of child goals, and
// then runs them one after another: beginning a child, ticking it and moving past it take a frame each.
class GoalBase {
 public:
  using Ptr = std::shared_ptr<GoalBase>;

  explicit GoalBase(std::string goalId = "") : _goalID(std::move(goalId)) {}
  GoalBase(const GoalBase&) = delete;
  GoalBase& operator=(const GoalBase&) = delete;
  virtual ~GoalBase() = default;

  virtual float GetTrendVal() { return 0.5f; }  // how much it wants to run now; below 0: not at all
  virtual void OnBegin(Ref<Object> gameObj);
  virtual void OnExit() {}   // finished or cancelled; not when it failed
  virtual void OnEnter() {}  // after a plan that neither failed nor finished it
  virtual void ForceCancel();
  virtual void ForceCancelChildGoal();
  virtual void OnFinished();
  virtual void OnFailed() {}
  virtual void Schedule();  // overrides call this one first, then add their children
  virtual void Tick(float deltaTime);

  const std::string& GoalId() const { return _goalID; }  // a label
  void SetGoalId(std::string id) { _goalID = std::move(id); }
  GoalStatus TGoalStatus() const { return _goalStatus; }
  void SetTGoalStatus(GoalStatus status);  // a change to FINISHED or FAILED calls its hook
  bool IsRunning() const { return _goalStatus == GoalStatus::RUNNING; }
  Ptr TChildGoal() const { return CheckIsFinishedChildGoals() ? nullptr : _childGoals[_thisGoalIdx]; }
  GoalBase* TFatherGoal() const { return _fatherGoal; }
  void AddChildGoal(Ptr goal);
  bool CheckIsFinishedChildGoals() const { return _thisGoalIdx >= _childGoals.size(); }

 protected:
  void Finish() { SetTGoalStatus(GoalStatus::FINISHED); }
  void Fail() { SetTGoalStatus(GoalStatus::FAILED); }

  // The Tick of a goal that goes round after round: runs the children, and drops them when they are done or
  // one has failed. That never fails this goal, which would then miss its exit step.
  bool NeedsNextRound(float deltaTime);

  // ---- For planning: each adds a child. Callbacks may hold `this`, since a goal outlives its children.
  template <class Goal, class... Args>
  void Add(Args&&... args) {
    AddChildGoal(std::make_shared<Goal>(std::forward<Args>(args)...));
  }
  void Do(std::function<void()> step);
  void Wait(float seconds);
  void Wait(float least, float most);
  void WaitGameSeconds(int least, int limit);  // below the limit, counted from now

  std::string _goalID;
  Ref<Object> _gameObj;  // the character's
  bool _childGoalFinishedIsFinished = true;

 private:
  void ClearChildren();

  GoalStatus _goalStatus = GoalStatus::NOT_RUNNIN;
  GoalBase* _fatherGoal = nullptr;
  std::vector<Ptr> _childGoals;
  size_t _thisGoalIdx = 0;
};

using goal_delegate = std::function<bool(Ref<GoalAgent> agent, GoalBase& goal)>;

// Calls back once, when it begins, and fails unless the answer is true.
class DelegateGoal : public GoalBase {
 public:
  explicit DelegateGoal(goal_delegate callback) : GoalBase("delegate_goal"), _callback(std::move(callback)) {}
  void OnBegin(Ref<Object> gameObj) override;

 private:
  goal_delegate _callback;
};

// Waits for seconds of frame time, which goes on while the game is paused.
class WaitTimeGoal : public GoalBase {
 public:
  explicit WaitTimeGoal(float seconds) : GoalBase("wait_time"), _setTime(seconds) {}
  void Tick(float deltaTime) override;

 private:
  float _accTime = 0, _setTime;
};

class WaitRandomTimeGoal : public WaitTimeGoal {
 public:
  WaitRandomTimeGoal(float least, float most);
};

// Waits until the game clock has reached a stamp.
class WaitToTimeStampGoal : public GoalBase {
 public:
  explicit WaitToTimeStampGoal(int64_t timeStamp) : _timeStamp(timeStamp) {}
  void Tick(float deltaTime) override;

 private:
  int64_t _timeStamp;
};

// Waits for more than that many game seconds. They count from its making: earlier children use them up, too.
class WaitGameSecondsGoal : public WaitToTimeStampGoal {
 public:
  explicit WaitGameSecondsGoal(int seconds);
};

}  // namespace seaside
