#pragma once
#include "core/CommonOption.h"
#include "core/save/ArchiveInterface.h"
#include "engine/base/Ref.h"
#include "engine/base/Vector.h"
#include "ui/tooltips/KeyValueStringPair.h"

#include <functional>
#include <memory>
#include <string>
#include <vector>

namespace seaside {

class AH_Message;
class PlayerState;
struct TaskConfig;

enum class TaskStatus { WAITTING_TO_START, RUNNING, SUCCESS, FAIL };

// The text of a task on the task page and on the tracker. It is translated when it is shown.
struct PawnTaskInfo {
  std::string _title, _target;
  int _lastSeconds = 0;
  bool _isShowInMainScreen = false;
  std::string _desc;
  bool _isInfinity = true;
  std::vector<KeyValueStringPair> _twoLineTxtList;
  std::vector<CommonOption> _optionList;  // the buttons; they may refer to the task, which owns this record
  std::vector<Color> _optionColorList;    // one for each button
  bool _useStar = false;
  int _star_num = 0;

  void AddProgress(std::string name, int reached, int goal);  // adds a line like "3/5"
};

// A job. Its holder earns credit in each period.
class PerfomanceTask {
 public:
  virtual ~PerfomanceTask() = default;
  virtual int GetPerformance() const = 0;
  virtual void ChangePerformance(int change) = 0;
};

// A task of a character: a step of a quest, a job, a contract. PlayerTaskManager initialises, starts and
// ticks it, and calls `OnTaskSuccess` or `OnTaskFailed` when the status changes.
class PawnTask : public ArchiveInterface, public std::enable_shared_from_this<PawnTask> {
 public:
  // The upper limit for values from a save, so that counting on can't overflow.
  static constexpr int kMostCounted = 1'000'000'000;

  explicit PawnTask(std::string task_id, int task_seconds = 0);

  const std::string& TaskID() const { return _task_id; }
  const TaskConfig& Config() const;  // throws if the id has no row
  int UUID() const { return _task_uuid; }
  Ref<PlayerState> OwnPlayer() const { return _ownerPlayer; }
  TaskStatus TStatus() const { return _taskStatus; }
  void SetTStatus(TaskStatus status) { _taskStatus = status; }
  bool IsOver() const { return _taskStatus == TaskStatus::SUCCESS || _taskStatus == TaskStatus::FAIL; }

  // The goal is reached, and the player must report to the target person. The player gets a message when this
  // becomes true.
  bool CanBeFinshed() const { return _can_be_finished; }
  void SetCanBeFinshed(bool can);
  const std::string& TargetPlayerNameId() const { return _target_player_name_id; }  // empty if there is none
  void SetTargetPlayerNameId(std::string id);  // shows an arrow above the person

  // In game seconds
  bool IsInfinity() const { return _isInfinity; }
  int TaskSeconds() const { return _task_seconds; }
  int LastSeconds() const { return _last_seconds; }
  void SetLastSeconds(int seconds) { _last_seconds = seconds; }

  // ---- Texts
  bool IsShowInMainScreen() const { return _isShowInMainScreen; }
  bool ShowRedDot() const { return _showRedDot; }
  void SetShowRedDot(bool show) { _showRedDot = show; }
  // When the tracker is full, tasks with a higher value are shown.
  virtual int GetShowProperty() const { return 0; }
  virtual std::string GetTitle() const;                     // translated
  virtual std::shared_ptr<PawnTaskInfo> GetPawnTaskInfo();  // always the same record, updated by this call

  // ---- Called by PlayerTaskManager. Overrides call their base class first.
  virtual void InitPawnTask(Ref<PlayerState> player, int uuid);
  virtual void StartPawnTask();
  virtual void EndPawnTask();
  void TickPawnTask();
  void Postpone(int seconds) { _start_second_stamp += seconds; }  // when the clock was set by a cut-scene
  // Called right after the start, and then each second. Tasks look at their goals here, so that it doesn't
  // matter when and in what order the player does what they ask for.
  virtual void TickFunc() {}
  virtual void CancelPawnTask() { _taskStatus = TaskStatus::FAIL; }
  virtual void OnTaskSuccess() { EndPawnTask(); }
  virtual void OnTaskFailed() { EndPawnTask(); }

  std::string GetUniqueId() const { return "PawnTask"; }
  void DescribeSave(SaveFields fields) override;
  void ArchiveLoad(const Json& json) override;

 protected:
  // Listens for a message until the task ends. The key must be unique for each type of message.
  void Listen(const std::string& type, const std::string& key, std::function<void(const AH_Message&)> hear);

  bool _isInfinity = true;
  int _start_second_stamp = 0, _task_seconds = 0, _last_seconds = 0;
  bool _isShowInMainScreen = false;
  bool _showRedDot = true;

 private:
  struct Hook {
    std::string type, key;
  };
  std::string ArrowId() const;

  inline static int THIS_TASK_UUID = 0;  // numbers tasks that are in no list yet
  std::string _task_id;
  int _task_uuid;
  TaskStatus _taskStatus = TaskStatus::WAITTING_TO_START;
  std::string _target_player_name_id;
  bool _can_be_finished = false;
  Ref<PlayerState> _ownerPlayer;
  std::shared_ptr<PawnTaskInfo> _pawnTaskInfo = std::make_shared<PawnTaskInfo>();
  std::vector<Hook> _hooks;
};

}  // namespace seaside
