/*
 * Runs the common life of a task: its time limit, status, target person, messages and save record.
 * InitPawnTask sets the owner and the target, StartPawnTask subscribes to the clock, and
 * TickPawnTask then looks at the goals and the time left while the status is RUNNING. EndPawnTask
 * takes back the subscriptions and the arrow. A shared_ptr must hold the task before it starts or
 * listens, because both use shared_from_this.
 */
#include "tasks/PawnTask.h"

#include "characters/PawnManager.h"
#include "core/GText.h"
#include "core/Game.h"
#include "core/MessageDispatcher.h"
#include "core/time/G_Time.h"
#include "engine/base/Log.h"
#include "engine/base/Numbers.h"
#include "tasks/HeadArrowManager.h"
#include "tasks/TaskConfig.h"
#include "ui/CommonUIUtils.h"

namespace seaside {

void PawnTaskInfo::AddProgress(std::string name, int reached, int goal) {
  _twoLineTxtList.push_back({std::move(name), Format("{0}/{1}", {reached, goal})});
}

PawnTask::PawnTask(std::string task_id, int task_seconds)
    : _task_seconds(task_seconds), _task_id(std::move(task_id)), _task_uuid(THIS_TASK_UUID++) {}

// Looks the row up at each call and throws instead of returning null, so callers use the result
// without a check.
const TaskConfig& PawnTask::Config() const {
  const TaskConfig* row = TaskConfig::GetData(_task_id);
  if (!row) throw std::runtime_error("no such task: " + _task_id);
  return *row;
}

// Only the change from false to true plays the sound and shows the message. If the target person
// isn't found, the message has an empty name.
void PawnTask::SetCanBeFinshed(bool can) {
  const bool isNews = can && !_can_be_finished;
  _can_be_finished = can;
  if (!isNews) return;
  PlaySound("task_finish");
  const Ref<PlayerState> target = PawnManager::instance->GetPlayerByPeopleNameId(_target_player_name_id);
  CommonUIUtils::AddQuickMsg(
      GText::GFormat("事务-<color=red>{0}</color>完成了，赶紧去找<color=yellow>{1}</color>吧!",
                     {GetTitle(), target ? target->PeopleName() : ""}));
}

// Depends only on the task id, so the arrow can be found again without knowing the target. For
// "house_own" it is "task_house_own_targetplayer".
std::string PawnTask::ArrowId() const { return Format("task_{0}_targetplayer", {_task_id}); }

// Keeps the id even if nobody has it; then it logs an error and creates no arrow.
void PawnTask::SetTargetPlayerNameId(std::string id) {
  _target_player_name_id = std::move(id);
  HeadArrowManager& arrows = *HeadArrowManager::instance;
  if (_target_player_name_id.empty()) return arrows.RemoveHeadArrow(ArrowId());
  const Ref<PlayerState> target = PawnManager::instance->GetPlayerByPeopleNameId(_target_player_name_id);
  if (!target) return Log::Error("target player is null : " + _target_player_name_id);
  if (!arrows.GetHeadArrow(ArrowId())) arrows.CreateHeadArrow(ArrowId(), &target->Host(), 0);
}

std::string PawnTask::GetTitle() const { return GText::GetLocalizeText(Config().Title); }

// Title and description stay untranslated here, unlike in GetTitle. Progress lines and buttons
// from an earlier call remain in the record.
std::shared_ptr<PawnTaskInfo> PawnTask::GetPawnTaskInfo() {
  _pawnTaskInfo->_lastSeconds = _last_seconds;
  _pawnTaskInfo->_isInfinity = _isInfinity;
  _pawnTaskInfo->_title = Config().Title;
  _pawnTaskInfo->_desc = Config().Desc;
  _pawnTaskInfo->_isShowInMainScreen = false;
  return _pawnTaskInfo;
}

void PawnTask::InitPawnTask(Ref<PlayerState> player, int uuid) {
  _ownerPlayer = player;
  _task_uuid = uuid;
  _taskStatus = TaskStatus::WAITTING_TO_START;
  _can_be_finished = false;
  const std::string& person = Config().FinishPeopleId;
  // A cell with only spaces counts as no person. The empty id also removes an arrow that is still
  // there under this task's id.
  SetTargetPlayerNameId(Trim(person).empty() ? "" : person);
}

void PawnTask::StartPawnTask() {
  _taskStatus = TaskStatus::RUNNING;
  G_Time& time = Clock();
  time.minuteUpdate.Set(shared_from_this(), [this] { TickPawnTask(); });
  _start_second_stamp = time.SecondTimeStamp();
}

void PawnTask::EndPawnTask() {
  G_Time& time = Clock();
  time.minuteUpdate.RemoveAll(shared_from_this());
  time.dayUpdate.RemoveAll(shared_from_this());
  HeadArrowManager::instance->RemoveHeadArrow(ArrowId());
  // The exchange empties _hooks before the first removal, so a second call finds no listeners to
  // remove.
  for (const Hook& hook : std::exchange(_hooks, {})) Messages().removeListener(hook.type, hook.key);
}

void PawnTask::Listen(const std::string& type, const std::string& key,
                      std::function<void(const AH_Message&)> hear) {
  // Remembers type and key, with which EndPawnTask removes the listener.
  _hooks.push_back({type, key});
  Messages().AddListener(type, std::move(hear), key, shared_from_this());
}

void PawnTask::TickPawnTask() {
  if (_taskStatus != TaskStatus::RUNNING) return;
  TickFunc();
  if (_isInfinity) return;
  // The sum is made in 64 bits, so it can't overflow. With a start at 1000 and a limit of 600, a
  // time of 1300 leaves 300 seconds; at 1600 none are left and the task fails.
  _last_seconds = Wrap32(int64_t{_start_second_stamp} + _task_seconds - GameSeconds());
  if (_last_seconds < 1) _taskStatus = TaskStatus::FAIL;
}

void PawnTask::DescribeSave(SaveFields fields) {
  fields.Write("task_id", _task_id);
  fields.Need("task_uuid", _task_uuid);
  // Saved as a number from 0 to 3, so the order of TaskStatus is part of the save format.
  fields.Write("task_status", static_cast<int>(_taskStatus));
  fields("is_infinity", _isInfinity);
  fields("start_second_stamp", _start_second_stamp);
  fields("task_seconds", _task_seconds);
  fields("last_seconds", _last_seconds);
  fields("show_in_main_screen", _isShowInMainScreen);
  fields.Write("owner_player", _ownerPlayer ? _ownerPlayer->UUID() : 0);
  if (!_target_player_name_id.empty()) fields.Write("target_player_name_id", _target_player_name_id);
  fields("can_be_finished", _can_be_finished);
}

// The id isn't read here, because it has chosen the class. The owner is the character whose list contains the
// record.
void PawnTask::ArchiveLoad(const Json& json) {
  const int status = json.At("task_status").AsInt();
  // Checked before the cast, with FAIL as the upper limit, so FAIL must stay the last status.
  if (status < 0 || status > static_cast<int>(TaskStatus::FAIL)) throw std::runtime_error("no such status");
  _taskStatus = static_cast<TaskStatus>(status);
  ArchiveInterface::ArchiveLoad(json);
  const std::string target = json.Get("target_player_name_id", "");
  // A person who can't be found is passed over, and the target stays as it was.
  if (!target.empty() && PawnManager::instance->GetPlayerByPeopleNameId(target))
    SetTargetPlayerNameId(target);
}

}  // namespace seaside
