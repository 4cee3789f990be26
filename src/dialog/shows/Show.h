#pragma once
#include "engine/base/Json.h"
#include "engine/base/Ref.h"

#include <string>
#include <string_view>
#include <vector>

namespace seaside {

class Object;
struct ShowActionKind;

// A cut-scene: the actors, their actions, and the events that start each action. Actions run at the same
// time. A finished action raises the event "ID_finished", and so does an answer that the player chose.
class Show {
 public:
  enum class ActorType { PLAYER, VEHICLE, SCENE_ITEM, ENTRANCE };  // PLAYER means any character
  enum class ActionTriggerType { AUTO, TIME, TRIGGERS };

  struct Actor {
    std::string actor_id;
    ActorType actor_type;
    Ref<Object> actor_obj;  // found when the show begins
  };
  struct Action {
    const ShowActionKind* kind = nullptr;  // none if the type is unknown; the action then ends at once
    std::string action_id, actor_id;
    Json values;  // the action's record in the script
    bool is_end = false;
    float acc_float_val = 0;       // free for use by the kind of action
    bool can_be_finished = false;  // the event that the action waits for has happened
  };
  struct ActionTrigger {
    std::string action_id;
    ActionTriggerType trigger_type = ActionTriggerType::AUTO;
    float seconds = 0;                       // counted from the start of the show
    std::vector<std::string> need_triggers;  // one of these events is enough
  };

  explicit Show(const Json& script);  // throws if something is missing

  std::string show_id;
  std::vector<Actor> actor_list;
  std::vector<Action> action_list;
  std::vector<ActionTrigger> action_trigger_list;  // one for each action

  Actor* GetActorById(std::string_view id);
  Action* GetActionById(std::string_view id);

  // ---- A run
  void Clear();  // resets the show to its start
  void Step(float seconds);
  bool IsOver() const { return _can_be_finished || (running_action_list.empty() && !CanGoOn()); }
  void AddFinished(const std::string& id) { _this_trigger_list.push_back(id + "_finished"); }

 private:
  bool Completes(Action& action, float seconds);
  bool IsDue(const ActionTrigger& trigger) const;
  bool CanGoOn() const;

  // The ones that haven't started their action yet.
  std::vector<const ActionTrigger*> running_actiontrigger_list;
  std::vector<Action*> running_action_list;
  std::vector<std::string> _this_trigger_list;  // the events so far
  float _thisTime = 0;
  bool _can_be_finished = false;
};

}  // namespace seaside
