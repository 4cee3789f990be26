#include "tasks/PawnTaskGroup.h"

#include "engine/base/Log.h"
#include "tasks/quests/HouseTasks.h"

namespace seaside {

namespace {

using Params = PawnTaskGroup::Params;

// Empty when there is none, or one of another type.
template <class T>
T Param(const Params& params, size_t index) {
  const T* value = index < params.size() ? std::any_cast<T>(&params[index]) : nullptr;
  return value ? *value : T();
}

template <class Task>
std::shared_ptr<PawnTask> Make(const std::string& id, const Params&) {
  return std::make_shared<Task>(id);
}

}  // namespace

void PawnTaskGroup::Init() {
  auto& makers = _createPawnTaskDict;
  makers["house_own"] = [](const std::string& id, const Params& params) {
    return std::make_shared<HouseOwnerTask>(id, Param<std::string>(params, 0));
  };
  makers["house_hire"] = [](const std::string& id, const Params& params) {
    return std::make_shared<HouseHireTask>(id, Param<std::string>(params, 0), Param<int>(params, 1),
                                           Param<int>(params, 2));
  };
  makers["wave_club"] = Make<PawnTask>;  // a membership: it only has to be there
}

std::shared_ptr<PawnTask> PawnTaskGroup::CreateTask(const std::string& task_id, const Params& params) {
  if (const CreatePawnTaskFunc* make = _createPawnTaskDict.Find(task_id)) return (*make)(task_id, params);
  Log::Warning("cant find task_id : " + task_id);
  return nullptr;
}

}  // namespace seaside
