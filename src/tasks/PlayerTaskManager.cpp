/*
 * Runs a character's tasks in passes: each pass takes in the queued additions and removals, starts
 * waiting tasks, settles ended ones and then ticks the list. AddTask and Advance write only to the
 * two queues, so the list stays unchanged while a pass goes through it. Requests made by tasks or
 * message listeners during a pass raise a counter, which makes the outer TickTask run again
 * instead of nesting. Saving stores the list and both queues; loading rebuilds the tasks from
 * their records.
 */
#include "tasks/PlayerTaskManager.h"

#include "characters/state/PlayerState.h"
#include "core/GText.h"
#include "core/Game.h"
#include "core/InGameManager.h"
#include "core/MESSAGE_TYPE.h"
#include "core/MessageDispatcher.h"
#include "core/time/ClockManager.h"
#include "engine/base/Log.h"
#include "engine/base/Numbers.h"
#include "engine/scene/Fields.h"
#include "player/PlayerController.h"
#include "tasks/PawnTaskGroup.h"
#include "tasks/TaskConfig.h"
#include "ui/CommonUIUtils.h"
#include "ui/notices/RedDotManager.h"

namespace seaside {

namespace {

using Task = PlayerTaskManager::Task;

REGISTER_COMPONENT(PlayerTaskManager);

// A task whose ArchiveSave returns null is left out of the save.
Json RecordsOf(const std::vector<Task>& tasks) {
  Json records = Json::MakeArray();
  for (const Task& task : tasks)
    if (Json record = task->ArchiveSave(); !record.IsNull()) records.Push(std::move(record));
  return records;
}

}  // namespace

Ref<PlayerTaskManager> PlayerTaskManager::OfPlayer() { return Hero().Host().Get<PlayerTaskManager>(); }

void PlayerTaskManager::StartUse(Ref<PawnController> owner) {
  _ownerPawn = owner;
  ClockManager::instance->R_Time().secondUpdate.Set(this, [this] {
    // Without listed or queued tasks, the second event requests no pass.
    if (!_taskList.empty() || !_taskToAdd.empty()) TickTask();
  });
}

void PlayerTaskManager::AddTask(const std::string& task_id) { AddTask(PawnTaskGroup::CreateTask(task_id)); }

void PlayerTaskManager::AddTask(Task task) {
  if (!task) return;
  task->InitPawnTask(Host().Get<PlayerState>(), _this_task_uuid);
  // Adds in 64 bits, because the sum would overflow an int at its highest value, which is
  // undefined for signed numbers.
  _this_task_uuid = Wrap32(int64_t{_this_task_uuid} + 1);
  _taskToAdd.push_back(task);
  // Searches the list and not the queue that the task has just joined, so a new task doesn't find
  // itself. If a listed task has the same number, the new one stays queued, but without message,
  // red dot or request for a pass.
  if (GetTaskByUUID(task->UUID())) return;
  if (task->ShowRedDot()) InGameManager::instance->RedDotMgr().AddRedDot("task_panel", 1);
  // Outside a pass this runs one at once, so the task has been taken into the list before the
  // messages below. During a pass it only raises the count, and the messages come first.
  TickTask();
  CommonUIUtils::AddQuickMsg(GText::GFormat("你获得了新的事务:<color=red>{0}</color>", {task->GetTitle()}));
  Send(MESSAGE_TYPE::NEW_TASK, {task});
}

void PlayerTaskManager::CancelTask(const Task& task) {
  // A task that is still in the add queue has no index and isn't cancelled.
  if (GetPawnTaskIndex(task) >= 0) task->CancelPawnTask();
  TickTask();
}

void PlayerTaskManager::TickTask(bool AddTickCount) {
  // The first call raises the count from 0 to 1 and runs. A request from inside the pass makes it
  // 2 and returns; the end of the pass lowers it to 1, so the loop runs once more and stops at 0.
  // Two such requests give two more passes.
  if (AddTickCount && ++_tickAccCount > 1) return;
  // If a task throws, the others still run, and the count is lowered again.
  const auto guarded = [](const Task& task, auto step) {
    Guarded(step, [&] { return "task " + task->TaskID(); });
  };
  do {
    ApplyQueues();
    for (const Task& task : _taskList) guarded(task, [&] { Advance(task); });
    // Tasks that Advance has just queued for removal are still in the list and get this last tick.
    for (const Task& task : _taskList) guarded(task, [&] { task->TickPawnTask(); });
    // A call with AddTickCount false doesn't raise the count, so the lower limit keeps it from
    // becoming -1.
    _tickAccCount = std::max(_tickAccCount - 1, 0);
  } while (_tickAccCount > 0);
}

void PlayerTaskManager::ApplyQueues() {
  // The exchange empties the queue first, so a task added by a listener goes into a fresh queue
  // and not into the one being read. Inserting at the front keeps the newest first: adding A, then
  // B gives B, A.
  for (const Task& task : std::exchange(_taskToAdd, {})) {
    _taskList.insert(_taskList.begin(), task);
    Log::Info("GGG TASK ADD: " + task->TaskID());
  }
  for (const Task& task : std::exchange(_taskToDelete, {})) {
    std::erase(_taskList, task);
    Log::Info("GGG TASK REMOVED: " + task->TaskID());
    // The queue is already empty here. If a listener's exception left this loop, the remaining
    // ended tasks would stay in the list and Advance would reward them again.
    Guarded([] { Send(MESSAGE_TYPE::PLAYER_TASK_UPDATE); }, [this] { return Path(); });
  }
}

void PlayerTaskManager::Advance(const Task& task) {
  if (task->TStatus() == TaskStatus::WAITTING_TO_START) {
    task->StartPawnTask();
    Send(MESSAGE_TYPE::PLAYER_TASK_UPDATE);
  }
  // Checked right after the start too, so a task that is over at once is settled in the same pass.
  if (!task->IsOver()) return;
  // Queued before any reward or message, so that an exception in those can't keep the task in the
  // list for a second reward.
  _taskToDelete.push_back(task);
  if (task->TStatus() == TaskStatus::SUCCESS) return Reward(task);
  Send(MESSAGE_TYPE::TASK_FAILED, {task});
  task->OnTaskFailed();
}

void PlayerTaskManager::Reward(const Task& task) {
  task->OnTaskSuccess();
  PlaySound("task_finish");
  Send(MESSAGE_TYPE::TASK_SUCCESS, {task});
  CommonUIUtils::AddQuickMsg(GText::GFormat("你完成了事务:<color=red>{0}</color>", {task->GetTitle()}));
  // This runs within a pass, so the following task waits in the queue, and AddTask's request
  // brings the extra pass that takes it in.
  if (const std::string& next = task->Config().NextTaskId; !next.empty()) AddTask(next);
}

template <class Test>
Task PlayerTaskManager::FindFirst(Test test) const {
  // The list is newest first, so among several matches the latest added wins.
  const auto found = std::ranges::find_if(_taskList, [&](const Task& task) { return test(*task); });
  return found == _taskList.end() ? nullptr : *found;
}

int PlayerTaskManager::GetPawnTaskIndex(const Task& task) const {
  const auto found = std::ranges::find(_taskList, task);
  return found == _taskList.end() ? -1 : static_cast<int>(found - _taskList.begin());
}

Task PlayerTaskManager::GetTaskByID(std::string_view task_id) const {
  return FindFirst([&](const PawnTask& task) { return task.TaskID() == task_id; });
}

std::vector<Task> PlayerTaskManager::GetTasksByID(std::string_view task_id) const {
  std::vector<Task> tasks;
  for (const Task& task : _taskList)
    if (task->TaskID() == task_id) tasks.push_back(task);
  return tasks;
}

Task PlayerTaskManager::GetTaskByUUID(int uuid) const {
  return FindFirst([&](const PawnTask& task) { return task.UUID() == uuid; });
}

Task PlayerTaskManager::GetFinishedTaskByTargetNameId(std::string_view name_id) const {
  // An empty name would otherwise match tasks whose target is empty.
  if (name_id.empty()) return nullptr;
  return FindFirst([&](const PawnTask& task) {
    return task.CanBeFinshed() && !task.IsOver() && task.TargetPlayerNameId() == name_id;
  });
}

Json PlayerTaskManager::ArchiveSave() {
  // Ended tasks appear both here and under "task_to_delete", because Advance leaves them in the
  // list. ArchiveLoad compares the two.
  return Json::MakeObject({{"task_list", RecordsOf(_taskList)},
                           {"task_to_add", RecordsOf(_taskToAdd)},
                           {"task_to_delete", RecordsOf(_taskToDelete)},
                           {"tick_acc_count", _tickAccCount},
                           {"this_task_uuid", _this_task_uuid}});
}

void PlayerTaskManager::ArchiveLoad(const Json& json) {
  // The qualified call runs the base class's version even if the task's type overrides it.
  for (const Task& task : std::exchange(_taskList, {})) task->PawnTask::EndPawnTask();  // without rewards
  _taskToAdd.clear();
  _taskToDelete.clear();
  // A save made during a pass contains a count of at least 1. Taking it over would make each later
  // request look nested, and no pass would run.
  _tickAccCount = 0;
  // Skips tasks that waited for their removal, because their reward has been given.
  const auto hasEnded = [&](const Json& record) {
    return std::ranges::any_of(json["task_to_delete"].Items(),
                               [&](const Json& ended) { return ended["task_uuid"] == record["task_uuid"]; });
  };
  const auto load = [&](const char* key, std::vector<Task>& list) {
    for (const Json& record : json[key].Items())
      if (const Task task =
              hasEnded(record) ? nullptr : CreatePawnTaskByJsonData(record, Host().Get<PlayerState>()))
        list.push_back(task);
  };
  load("task_list", _taskList);
  load("task_to_add", _taskToAdd);
  _this_task_uuid = json.Get("this_task_uuid", _this_task_uuid);
}

Task PlayerTaskManager::CreatePawnTaskByJsonData(const Json& json, Ref<PlayerState> owner) {
  const std::string id = json.Get("task_id", "");
  const Task task = PawnTaskGroup::CreateTask(id);
  if (!task) {
    Log::Warning("cant find task id : " + id);
    return nullptr;
  }
  try {
    task->InitPawnTask(owner, 0);
    // Loaded before the check below, which needs the saved status.
    task->ArchiveLoad(json);
    if (task->TStatus() == TaskStatus::WAITTING_TO_START) return task;  // the next pass starts it
    task->StartPawnTask();
    task->ArchiveLoad(json);  // again, because StartPawnTask has changed values
    return task;
  } catch (const std::exception& error) {
    Log::Warning(Format("task {0} is left out: {1}", {id, error.what()}));
    // An exception can come after the start, so the task is ended before it is dropped.
    task->PawnTask::EndPawnTask();
    return nullptr;
  }
}

void PlayerTaskManager::Describe(Fields& fields) {
  const auto ids = [this](bool onlyReady) {
    std::string text;
    for (const Task& task : _taskList)
      if (!onlyReady || task->CanBeFinshed()) text += (text.empty() ? "" : ",") + task->TaskID();
    return text;
  };
  fields.Read("tasks", [=] { return ids(false); });
  fields.Read("ready", [=] { return ids(true); });
  fields.Call("AddTask", [this](const Json& id) { AddTask(id.AsText()); });
}

}  // namespace seaside
