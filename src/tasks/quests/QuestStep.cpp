/*
 * Runs a quest step by the data in its QuestRule. Messages and changes of the story lead to
 * TickFunc, which compares Progress with `need`. A step passes two stages: reaching the number
 * makes it finishable, but only its story mark makes it a SUCCESS, and EndPawnTask then pays the
 * reward. A small separate task ends when the player takes on work.
 */
#include "tasks/quests/QuestStep.h"

#include "characters/state/PlayerState.h"
#include "core/Game.h"
#include "core/MESSAGE_TYPE.h"
#include "core/MessageDispatcher.h"
#include "core/time/G_Time.h"
#include "dialog/FateManager.h"
#include "items/Giving.h"
#include "items/bags/TBeg.h"
#include "social/SocialManager.h"
#include "tasks/TaskConfig.h"
#include "ui/CommonUIUtils.h"

namespace seaside {

// Keeps a reference to `rule`, which therefore has to outlive the step, as the entries of
// QuestRule::All() do.
QuestStep::QuestStep(const QuestRule& rule)
    : PawnTask(rule.id),
      _rule(rule),
      _finishedMark(rule.finishedMark ? rule.finishedMark : TaskID() + "_finished") {
  _isShowInMainScreen = true;
}

void QuestStep::StartPawnTask() {
  PawnTask::StartPawnTask();
  Listen(MESSAGE_TYPE::FATE_CHANGED, _rule.ownerKey, [this](const AH_Message&) { TickFunc(); });
  for (const char* type : _rule.watches)
    Listen(type, _rule.ownerKey, [this](const AH_Message& message) {
      // Counts before the check, so that TickFunc sees the new number.
      if (_rule.count) _count = _rule.count(_count, message);
      TickFunc();
    });
  if (_rule.isStreakOfADay) Clock().dayUpdate.Add(shared_from_this(), [this] { _count = 0; });
  if (_rule.startMark) Story().AddMark(_rule.startMark);
  WithdrawIfOpenEnd();
}

void QuestStep::WithdrawIfOpenEnd() {
  if (!_rule.isOpenEnd) return;
  _isShowInMainScreen = false;
  SetTargetPlayerNameId("");
}

// No rule in the table has both `count` and `measure`, so one of the two is 0 and the larger one
// is the number in use.
int QuestStep::Progress() const { return std::max(_count, _rule.measure ? _rule.measure(*this) : 0); }

// Once the goal is reached, the step stays finishable.
void QuestStep::TickFunc() {
  // The mark decides alone, even if the number was never reached.
  if (Story().HasMark(_finishedMark)) return SetTStatus(TaskStatus::SUCCESS);
  if (!CanBeFinshed() && _rule.need > 0 && Progress() >= _rule.need) SetCanBeFinshed(true);
}

void QuestStep::EndPawnTask() {
  PawnTask::EndPawnTask();
  if (TStatus() == TaskStatus::SUCCESS) GiveRewards();
}

void QuestStep::GiveRewards() const {
  const auto& [popularity, friendly, coupons] = _rule.reward;
  PlayerState& player = *OwnPlayer();
  if (popularity > 0) player.ChangePopularty(static_cast<float>(popularity));
  if (friendly > 0)
    Social().AddFriendly(TargetPlayerNameId(), player.PlayerNameId(), friendly, /*showMsg=*/true);
  if (_rule.handedIn) player.MainBeg()->DeleteItem(_rule.handedIn, _rule.need);
  for (int i = 0; i < coupons; ++i) Give("houhai_coupon", 1, /*isRightDownPop=*/true);
  if (_rule.afterwards) _rule.afterwards();
}

std::shared_ptr<PawnTaskInfo> QuestStep::GetPawnTaskInfo() {
  const auto info = PawnTask::GetPawnTaskInfo();
  info->_twoLineTxtList.clear();
  if (_rule.demand) info->_twoLineTxtList.push_back(_rule.demand());
  // The streak starts again each day, so without this a finished goal could be shown as 0 of 10.
  if (_rule.progressName && !(_rule.isStreakOfADay && CanBeFinshed()))
    info->AddProgress(_rule.progressName, Progress(), _rule.need);
  return info;
}

Json QuestStep::ArchiveSave() {
  Json json = PawnTask::ArchiveSave();
  if (_rule.countKey) json[_rule.countKey] = Progress();
  return json;
}

// Loads only counts. Measured values are measured again.
void QuestStep::ArchiveLoad(const Json& json) {
  PawnTask::ArchiveLoad(json);
  // The upper limit also protects CountTakings, whose clamp fails with a sum above kMostCounted.
  if (_rule.countKey && !_rule.measure) _count = std::clamp(json.Get(_rule.countKey, 0), 0, kMostCounted);
  WithdrawIfOpenEnd();
}

Guide_FindWorkTask::Guide_FindWorkTask(std::string task_id) : PawnTask(std::move(task_id)) {
  _isShowInMainScreen = true;
}

void Guide_FindWorkTask::StartPawnTask() {
  PawnTask::StartPawnTask();
  Listen(MESSAGE_TYPE::NEW_TASK, "guide_findworktask", [this](const AH_Message& message) {
    const auto task = message.Param<std::shared_ptr<PawnTask>>(0);
    // NEW_TASK also comes for tasks that aren't work; those are ignored.
    if (task && task->Config().TaskType == PawnTaskType::WORK_) SetTStatus(TaskStatus::SUCCESS);
  });
}

void Guide_FindWorkTask::EndPawnTask() {
  PawnTask::EndPawnTask();
  Story().AddMark("finish_guide_task_0");
}

std::shared_ptr<PawnTaskInfo> Guide_FindWorkTask::GetPawnTaskInfo() {
  const auto info = PawnTask::GetPawnTaskInfo();
  info->_isShowInMainScreen = true;
  return info;
}

}  // namespace seaside
