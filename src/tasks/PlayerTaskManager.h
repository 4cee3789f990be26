#pragma once
#include "core/save/ArchiveInterface.h"
#include "engine/scene/Component.h"
#include "tasks/PawnTask.h"

namespace seaside {

class PawnController;

// The tasks of a character, newest first. A pass starts, ticks and ends them; requests during a pass wait for
// the next one. Messages about a task contain its std::shared_ptr<PawnTask>.
class PlayerTaskManager : public Component, public ArchiveInterface {
 public:
  using Task = std::shared_ptr<PawnTask>;

  static Ref<PlayerTaskManager> OfPlayer();
  void StartUse(Ref<PawnController> owner);

  void AddTask(const std::string& task_id);
  void AddTask(Task task);
  void CancelTask(const Task& task);
  void TickTask(bool AddTickCount = true);  // requests a pass

  // These also find a task that has ended, until the next pass.
  int GetTaskCount() const { return static_cast<int>(_taskList.size()); }
  Task GetPawnTask(int index) const { return _taskList.at(static_cast<size_t>(index)); }
  const std::vector<Task>& AllTasks() const { return _taskList; }
  int GetPawnTaskIndex(const Task& task) const;  // -1 if it isn't in the list
  Task GetTaskByID(std::string_view task_id) const;
  std::vector<Task> GetTasksByID(std::string_view task_id) const;
  Task GetTaskByUUID(int uuid) const;
  // The finished task that this person is waiting for.
  Task GetFinishedTaskByTargetNameId(std::string_view name_id) const;

  std::string GetUniqueId() const { return "player_task_manager"; }
  Json ArchiveSave() override;
  void ArchiveLoad(const Json& json) override;
  // Creates a running task from a save. Returns none for a broken record or an unknown id.
  static Task CreatePawnTaskByJsonData(const Json& json, Ref<PlayerState> owner);
  void Describe(Fields& fields) override;

 private:
  template <class Test>
  Task FindFirst(Test test) const;
  void ApplyQueues();
  void Advance(const Task& task);
  void Reward(const Task& task);

  int _this_task_uuid = 1;  // the number of the next task
  Ref<PawnController> _ownerPawn;
  std::vector<Task> _taskList, _taskToAdd, _taskToDelete;
  int _tickAccCount = 0;  // the present pass and the requested ones
};

}  // namespace seaside
