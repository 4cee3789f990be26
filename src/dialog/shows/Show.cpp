/*
 * Reads the script of a cut-scene into actors, actions and one trigger for each action, then plays
 * it in small steps. Clear has to come before the first Step, because it fills the list of waiting
 * triggers; without it the show counts as over at once. Each Step ticks the running actions first
 * and starts the due ones afterwards, so an action's end can start the next one in the same step.
 * A run holds pointers into the action and trigger lists, which therefore mustn't change while it
 * lasts.
 */
#include "dialog/shows/Show.h"

#include "dialog/shows/ShowActions.h"
#include "engine/base/Log.h"
#include "engine/base/Text.h"

#include <algorithm>

namespace seaside {

namespace {

// A type that isn't one of the three names compared here becomes SCENE_ITEM.
Show::Actor ReadActor(const Json& record) {
  using enum Show::ActorType;
  const std::string& type = record.At("type").AsText();
  return {record.At("id").AsText(),
          type == "player"     ? PLAYER
          : type == "vehicle"  ? VEHICLE
          : type == "entrance" ? ENTRANCE
                               : SCENE_ITEM,
          nullptr};
}

// An unknown type is only logged and keeps a null kind, but a known type with unfitting values
// throws and stops the reading of the script. An action without an id is named by its position:
// the third one becomes "action_2".
Show::Action ReadAction(const Json& record, int index) {
  const std::string& type = record.At("type").AsText();
  const ShowActionKind* kind = ShowActionKind::Find(type);
  if (kind)
    kind->CheckValues(record);
  else
    Log::Error("unknowun action type : " + type);
  return {kind, record.Get("id", Format("action_{0}", {index}).c_str()), record.Get("actor_id", ""), record,
          record.Has("is_end")};
}

// `trigger_struct` wins over the short form `trigger`. "a_finished&b_finished" in the short form
// gives two events, either of which starts the action. With neither, the trigger stays AUTO with 0
// seconds and is due in the first step.
Show::ActionTrigger ReadTrigger(const Json& record, const std::string& actionId) {
  using enum Show::ActionTriggerType;
  Show::ActionTrigger trigger;
  trigger.action_id = actionId;
  if (record.Has("trigger_struct")) {
    const Json& given = record["trigger_struct"];
    const std::string& type = given.At("type").AsText();
    trigger.trigger_type = type == "time" ? TIME : type == "triggers" ? TRIGGERS : AUTO;
    if (trigger.trigger_type == TIME) trigger.seconds = given.At("val").AsFloat();
    if (trigger.trigger_type == TRIGGERS)
      for (const Json& event : given.At("need_triggers").Items())
        trigger.need_triggers.push_back(event.AsText());
  } else if (record.Has("trigger")) {
    trigger.trigger_type = TRIGGERS;
    for (const std::string_view event : Split(record["trigger"].AsText(), '&'))
      trigger.need_triggers.emplace_back(event);
  }
  return trigger;
}

}  // namespace

Show::Show(const Json& script) : show_id(script.At("show_id").AsText()) {
  for (const Json& record : script.At("actor_list").Items()) actor_list.push_back(ReadActor(record));
  for (const Json& record : script.At("action_list").Items()) {
    action_list.push_back(ReadAction(record, static_cast<int>(action_list.size())));
    // Takes the id from the stored action, since that one already has its default name filled in.
    action_trigger_list.push_back(ReadTrigger(record, action_list.back().action_id));
  }
}

Show::Actor* Show::GetActorById(std::string_view id) {
  const auto found = std::ranges::find(actor_list, id, &Actor::actor_id);
  return found == actor_list.end() ? nullptr : &*found;
}

Show::Action* Show::GetActionById(std::string_view id) {
  const auto found = std::ranges::find(action_list, id, &Action::action_id);
  return found == action_list.end() ? nullptr : &*found;
}

// A run

void Show::Clear() {
  running_action_list.clear();
  _this_trigger_list.clear();
  running_actiontrigger_list.clear();
  for (const ActionTrigger& trigger : action_trigger_list) running_actiontrigger_list.push_back(&trigger);
  _thisTime = 0;
  _can_be_finished = false;
}

void Show::Step(float seconds) {
  _thisTime += seconds;
  // The old list is moved out first, so those that go on can be put back in their order while it
  // is walked.
  for (Action* action : std::exchange(running_action_list, {}))
    Completes(*action, seconds) ? AddFinished(action->action_id) : running_action_list.push_back(action);

  for (const ActionTrigger* trigger : std::exchange(running_actiontrigger_list, {})) {
    if (!IsDue(*trigger)) {
      running_actiontrigger_list.push_back(trigger);
      continue;
    }
    // Always finds an action, as the constructor took the trigger's id from this same list.
    Action* action = GetActionById(trigger->action_id);
    // Clear doesn't touch the actions, so what an earlier run left in them is reset here.
    action->acc_float_val = 0;
    action->can_be_finished = false;
    running_action_list.push_back(action);
  }
}

// An action that throws counts as completed, so that the player doesn't stay locked in the show.
bool Show::Completes(Action& action, float seconds) {
  if (action.can_be_finished) return true;
  // Stays true for an action without a kind, and also if Tick throws before the assignment.
  bool isDone = true;
  if (action.kind)
    Guarded(
        [&] {
          isDone = action.kind->Tick({*this, action, GetActorById(action.actor_id), seconds});
        },
        [&] { return show_id + ": " + action.action_id; });
  if (isDone && action.is_end) _can_be_finished = true;
  return isDone;
}

bool Show::IsDue(const ActionTrigger& trigger) const {
  // AUTO triggers have 0 seconds, so the same comparison serves them and TIME.
  if (trigger.trigger_type != ActionTriggerType::TRIGGERS) return _thisTime >= trigger.seconds;
  // One shared event is enough; a trigger with an empty list never becomes due.
  return std::ranges::find_first_of(trigger.need_triggers, _this_trigger_list) != trigger.need_triggers.end();
}

// False if only triggers are left that wait for something that can't happen any more, such as another answer
// of the player.
bool Show::CanGoOn() const {
  return std::ranges::any_of(running_actiontrigger_list, [this](const ActionTrigger* trigger) {
    // Time brings the other types about by itself. A TRIGGERS one also counts if it is already
    // due, because an answer can add its event between two steps.
    return trigger->trigger_type != ActionTriggerType::TRIGGERS || IsDue(*trigger);
  });
}

}  // namespace seaside
