/*
 * Chooses and runs what a townsperson does at the moment. Tick gives way to a running interrupt
 * goal, then to the present schedule entry, and looks for a new entry if there is neither. The
 * clock calls minuteUpdate, which may replace a free entry with an interrupt. Before another goal
 * begins, ForceCancelThisBigGoal clears both slots and the announced spot.
 */
#include "ai/PeopleStateGoalAgent.h"

#include "ai/AIController.h"
#include "ai/StateGoal.h"
#include "core/Game.h"
#include "core/time/G_Time.h"
#include "engine/base/Log.h"
#include "engine/base/Random.h"
#include "engine/scene/Fields.h"

namespace seaside {

REGISTER_COMPONENT(PeopleStateGoalAgent);

void PeopleStateGoalAgent::Init() {
  InitFromJson();
  ReInitStateGoal();
  Clock().minuteUpdate.Set(this, [this] { Guarded([this] { minuteUpdate(); }, [this] { return Path(); }); });
}

void PeopleStateGoalAgent::ReInitStateGoal() { ForceCancelThisBigGoal(); }

void PeopleStateGoalAgent::ForceCancelThisBigGoal() {
  _plannedSpot.reset();
  // The slot is emptied before the goal is cancelled, so whatever runs during the cancelling no
  // longer finds it as the present goal.
  Cancel(std::exchange(_thisStateGoal, nullptr));
  Cancel(std::exchange(_thisInterruptStateGoal, nullptr));
}

std::shared_ptr<StateGoal> PeopleStateGoalAgent::GetInTimeStateGoal() const {
  const G_Time& clock = Clock();
  const SimpleTime now = clock.ToSimpleTime();
  for (const auto& entry : _allStateGoalList)
    if (entry->CheckIsInTimeSection(now, clock.WeekDay())) return entry;
  return nullptr;
}

void PeopleStateGoalAgent::TickChangeBigGoal() {
  if (!MayChoose()) return;
  if (_debug) Log::Info("DEBUG " + Host().Name());
  if (_thisInterruptStateGoal) return;
  const auto entry = GetInTimeStateGoal();
  // An entry that doesn't allow a change goes on even after its time is over. If no entry fits the
  // time, the old one is still cancelled and nothing takes its place.
  if (entry == _thisStateGoal || (_thisStateGoal && !_thisStateGoal->CanChangeToOtherGoal())) return;
  ForceCancelThisBigGoal();
  _thisStateGoal = entry;
  if (entry) entry->OnBegin(Host());
}

void PeopleStateGoalAgent::Tick(float deltaTime) {
  if (IsInPause()) return;
  // The local copy keeps the goal alive if its own tick leads to its being cancelled.
  if (const auto interrupt = _thisInterruptStateGoal; interrupt && interrupt->IsRunning())
    return interrupt->Tick(deltaTime);
  // Starting the interrupt had cancelled the entry, so the schedule is now consulted afresh for
  // the present time.
  _thisInterruptStateGoal = nullptr;
  if (const auto entry = _thisStateGoal) return entry->Tick(deltaTime);
  TickChangeBigGoal();
}

void PeopleStateGoalAgent::minuteUpdate() {
  if (_thisInterruptStateGoal || (_thisStateGoal && !_thisStateGoal->IsInFree())) return;
  AIController& owner = *Host().Get<AIController>();
  if (owner.InterruptAI() || owner.IsInShow()) return;
  // One roll serves the whole list, so the chances aren't independent. With chances of 0.2 and
  // 0.5, a roll of 0.3 starts the second goal, and a roll of 0.1 the first.
  const float roll = Random::Real();
  for (const auto& goal : _allInterruptGoalList) {
    if (goal->GetProperty() <= roll) continue;
    ForceCancelThisBigGoal();
    owner.CheckAndDownVehicle();
    _thisInterruptStateGoal = goal;
    return goal->OnBegin(Host());
  }
}

GoalBase::Ptr PeopleStateGoalAgent::RunningGoal() const {
  if (_thisInterruptStateGoal) return _thisInterruptStateGoal;
  return _thisStateGoal;
}

void PeopleStateGoalAgent::Describe(Fields& fields) {
  GoalAgent::Describe(fields);
  FIELDS(_debug);
}

}  // namespace seaside
