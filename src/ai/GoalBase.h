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

// An intention of a townsperson or an animal. When the goal begins, it plans a list of child goals. It then
// runs them one after another: beginning a child, ticking it and going on to the next each take a frame.
class GoalBase {
 public:
  using Ptr = std::shared_ptr<GoalBase>;

  explicit GoalBase(std::string goalId = "") : _goalID(std::move(goalId)) {}
  GoalBase(const GoalBase&) = delete;
  GoalBase& operator=(const GoalBase&) = delete;
  virtual ~GoalBase() = default;

  virtual float GetTrendVal() { return 0.5f; }  // the priority; below 0 the goal can't run
  virtual void OnBegin(Ref<Object> gameObj);
  virtual void OnExit() {}   // called if the goal was finished or cancelled, but not if it failed
  virtual void OnEnter() {}  // called after planning, unless the plan failed or finished the goal
  virtual void ForceCancel();
  virtual void ForceCancelChildGoal();
  virtual void OnFinished();
  virtual void OnFailed() {}
  virtual void Schedule();  // overrides call this one first and then add their children
  virtual void Tick(float deltaTime);

  const std::string& GoalId() const { return _goalID; }  // a name for logs
  void SetGoalId(std::string id) { _goalID = std::move(id); }
  GoalStatus TGoalStatus() const { return _goalStatus; }
  void SetTGoalStatus(GoalStatus status);  // a change to FINISHED or FAILED calls the function for it
  bool IsRunning() const { return _goalStatus == GoalStatus::RUNNING; }
  Ptr TChildGoal() const { return CheckIsFinishedChildGoals() ? nullptr : _childGoals[_thisGoalIdx]; }
  GoalBase* TFatherGoal() const { return _fatherGoal; }
  void AddChildGoal(Ptr goal);
  bool CheckIsFinishedChildGoals() const { return _thisGoalIdx >= _childGoals.size(); }

 protected:
  void Finish() { SetTGoalStatus(GoalStatus::FINISHED); }
  void Fail() { SetTGoalStatus(GoalStatus::FAILED); }

  // The Tick of a goal that runs in rounds: it runs the children and removes them when they are done or one
  // has failed. A failed child doesn't make this goal fail, because the exit step would be skipped then.
  bool NeedsNextRound(float deltaTime);

  // ---- For planning: each function adds a child. The callbacks can use `this`, because a goal lives longer
  // than its children.
  template <class Goal, class... Args>
  void Add(Args&&... args) {
    AddChildGoal(std::make_shared<Goal>(std::forward<Args>(args)...));
  }
  void Do(std::function<void()> step);
  void Wait(float seconds);
  void Wait(float least, float most);
  // From `least` up to, but not including, `limit`; counted from now.
  void WaitGameSeconds(int least, int limit);

  std::string _goalID;
  Ref<Object> _gameObj;  // the character's object
  bool _childGoalFinishedIsFinished = true;

 private:
  void ClearChildren();

  GoalStatus _goalStatus = GoalStatus::NOT_RUNNIN;
  GoalBase* _fatherGoal = nullptr;
  std::vector<Ptr> _childGoals;
  size_t _thisGoalIdx = 0;
};

using goal_delegate = std::function<bool(Ref<GoalAgent> agent, GoalBase& goal)>;

// Calls a function once, when the goal begins. Fails unless it returns true.
class DelegateGoal : public GoalBase {
 public:
  explicit DelegateGoal(goal_delegate callback) : GoalBase("delegate_goal"), _callback(std::move(callback)) {}
  void OnBegin(Ref<Object> gameObj) override;

 private:
  goal_delegate _callback;
};

// Waits for some seconds of frame time. Pausing the game doesn't stop it.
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

// Waits until the game clock reaches a second.
class WaitToTimeStampGoal : public GoalBase {
 public:
  explicit WaitToTimeStampGoal(int64_t timeStamp) : _timeStamp(timeStamp) {}
  void Tick(float deltaTime) override;

 private:
  int64_t _timeStamp;
};

// Waits for a number of game seconds, counted from the creation of the goal. So earlier children use up a
// part of them.
class WaitGameSecondsGoal : public WaitToTimeStampGoal {
 public:
  explicit WaitGameSecondsGoal(int seconds);
};

}  // namespace seaside
