/*
 * Maps task ids to functions that build the tasks. Init fills the dictionary, RunOnStart empties
 * it, and CreateTask looks up the id and hands it to the function with the parameters. So Init has
 * to run before the first CreateTask, and again after RunOnStart.
 */
#include "tasks/PawnTaskGroup.h"

#include "economy/JobTasks.h"
#include "engine/base/Log.h"
#include "tasks/quests/DivingTasks.h"
#include "tasks/quests/HouseTasks.h"
#include "tasks/quests/QuestStep.h"

namespace seaside {

namespace {

using Params = PawnTaskGroup::Params;

// Returns an empty T if the parameter is missing or has another type.
template <class T>
T Param(const Params& params, size_t index) {
  // The pointer form of any_cast gives null for another type instead of throwing. The type must
  // match exactly: a string literal put into the list isn't a std::string and yields an empty one.
  const T* value = index < params.size() ? std::any_cast<T>(&params[index]) : nullptr;
  return value ? *value : T();
}

// Copies the arguments into the function, which passes them to each new task after the id. The
// parameters of the call are ignored.
template <class Task, class... More>
PawnTaskGroup::CreatePawnTaskFunc Make(More... more) {
  return [more...](const std::string& id, const Params&) { return std::make_shared<Task>(id, more...); };
}

}  // namespace

void PawnTaskGroup::Init() {
  auto& makers = _createPawnTaskDict;
  makers["delivery_order"] = [](const std::string&, const Params& params) {
    // Without an order the result is none, and CreateTask returns it without a warning.
    const auto order = Param<std::shared_ptr<DeleveryOrder>>(params, 0);
    return order ? std::make_shared<DelevaryOrderTask>(order, Param<int>(params, 1)) : nullptr;
  };
  makers["delivery_work"] = Make<DelevaryWorkTask>();
  makers["mlr_promotion"] = Make<MLRPromotionWorkTask>();
  makers["house_own"] = [](const std::string& id, const Params& params) {
    return std::make_shared<HouseOwnerTask>(id, Param<std::string>(params, 0));
  };
  makers["house_hire"] = [](const std::string& id, const Params& params) {
    return std::make_shared<HouseHireTask>(id, Param<std::string>(params, 0), Param<int>(params, 1),
                                           Param<int>(params, 2));
  };
  for (const QuestRule& rule : QuestRule::All())
    makers[rule.id] = [&rule](const std::string&, const Params&) {
      return std::make_shared<QuestStep>(rule);
    };
  makers["wave_club"] = Make<PawnTask>();  // a membership, which does nothing
  // With std::cref, the function holds a reference to the constant instead of a copy.
  makers["diving_0"] = Make<DivingCountTask>(std::cref(DivingCountTask::kRubbish));
  makers["diving_1"] = Make<DivingOrderTask>(20);
  makers["diving_2"] = Make<DivingCountTask>(std::cref(DivingCountTask::kLostProperty));
  makers["diving_3"] = Make<DivingCountTask>(std::cref(DivingCountTask::kPlague));
  makers["diving_4"] = Make<DivingCountTask>(std::cref(DivingCountTask::kWeeds));
  makers["diving_5"] = Make<DivingOrderTask>(9);
  makers["beach_villa"] = Make<BeachVillaTask>();
}

std::shared_ptr<PawnTask> PawnTaskGroup::CreateTask(const std::string& task_id, const Params& params) {
  if (const CreatePawnTaskFunc* make = _createPawnTaskDict.Find(task_id)) return (*make)(task_id, params);
  Log::Warning("cant find task_id : " + task_id);
  return nullptr;
}

}  // namespace seaside
