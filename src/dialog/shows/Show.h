#pragma once
#include "engine/base/Json.h"
#include "engine/base/Ref.h"

#include <string>
#include <string_view>
#include <vector>

namespace seaside {

class Object;
struct ShowActionKind;

// A cut-scene: who takes part, what they do, and what each action waits for. Actions run side by side; one
// that has completed is the event "ID_finished", as is an answer that the player took.
class Show {
 public:
  enum class ActorType { PLAYER, VEHICLE, SCENE_ITEM, ENTRANCE };  // PLAYER: any character
  enum class ActionTriggerType { AUTO, TIME, TRIGGERS };

  struct Actor {
    std::string actor_id;
    ActorType actor_type;
    Ref<Object> actor_obj;  // found when the show begins
  };
  struct Action {
    const ShowActionKind* kind = nullptr;  // none for an unknown one, which completes at once
    std::string action_id, actor_id;
    Json values;  // its record in the script, with all that its kind needs
    bool is_end = false;
    float acc_float_val = 0;       // for its kind to count with
    bool can_be_finished = false;  // what it waited for has come
  };
  struct ActionTrigger {
    std::string action_id;
    ActionTriggerType trigger_type = ActionTriggerType::AUTO;
    float seconds = 0;                       // since the show began
    std::vector<std::string> need_triggers;  // any one of these events
  };

  explicit Show(const Json& script);  // throws when something is missing in it

  std::string show_id;
  std::vector<Actor> actor_list;
  std::vector<Action> action_list;
  std::vector<ActionTrigger> action_trigger_list;  // one for each action

  Actor* GetActorById(std::string_view id);
  Action* GetActionById(std::string_view id);

  // ---- A run
  void Clear();  // back to its start
  void Step(float seconds);
  bool IsOver() const { return _can_be_finished || (running_action_list.empty() && !CanGoOn()); }
  void AddFinished(const std::string& id) { _this_trigger_list.push_back(id + "_finished"); }

 private:
  bool Completes(Action& action, float seconds);
  bool IsDue(const ActionTrigger& trigger) const;
  bool CanGoOn() const;

  std::vector<const ActionTrigger*> running_actiontrigger_list;  // that have not fired yet
  std::vector<Action*> running_action_list;
  std::vector<std::string> _this_trigger_list;  // the events so far
  float _thisTime = 0;
  bool _can_be_finished = false;
};

}  // namespace seaside
