/*
 * Runs the diving club's tasks from the first message they listen for to their pay. Count tasks
 * add up the messages that pass their goal's test, while order tasks compare the bag with the
 * amount needed whenever its items change. Both merely mark the task as ready to finish; the pay
 * follows in EndPawnTask() if the status is SUCCESS. Names, kinds and rewards come from the shared
 * offer info, which is saved with the task. Demand() and Most() tell other code whether a task of
 * the player wants a certain id.
 */
#include "tasks/quests/DivingTasks.h"

#include "characters/DeadManager.h"
#include "characters/Pawn.h"
#include "characters/PawnManager.h"
#include "characters/state/PlayerState.h"
#include "core/GText.h"
#include "core/Game.h"
#include "core/InGameManager.h"
#include "core/MESSAGE_TYPE.h"
#include "core/MessageDispatcher.h"
#include "core/TotalGameManager.h"
#include "engine/base/Lists.h"
#include "items/bags/TBeg.h"
#include "player/PlayerController.h"
#include "tables/ItemConfig.h"
#include "tasks/PlayerTaskManager.h"
#include "tasks/TaskConfig.h"
#include "tasks/TownTaskManager.h"
#include "tasks/events/IngameTownActivityManager.h"
#include "ui/CommonUIUtils.h"
#include "ui/UIManager.h"
#include "ui/UIPanelIndex.h"

namespace seaside {

namespace {

constexpr const char* kClub = "wave_club";  // the id of this work on Labor Day
constexpr const char* kCoin = "diving_coin";

// The place is checked when the item arrives, so trash picked up on land doesn't count.
bool IsRubbishUnderWater(const DivingTaskInfo&, const AH_Message& message) {
  const auto item = message.Param<std::shared_ptr<BegItem>>(0);
  return item && item->CheckHasTag("trash") && GathersUnderWater();
}

// Only the first kind in the offer counts, and an offer without kinds counts nothing.
bool IsTheOffersKind(const DivingTaskInfo& offer, const AH_Message& death) {
  return !offer._add_param_list.empty() && death.Param<std::string>(0) == offer._add_param_list.front();
}

}  // namespace

bool GathersUnderWater() {
  return Hero().OwnerPawn()->IsHeadInWater() && !InGameManager::instance->DeadMgr().IsInDead();
}

DivingTask::DivingTask(std::string task_id)
    : PawnTask(std::move(task_id)), _divingTaskInfo(std::make_shared<DivingTaskInfo>()) {
  _isShowInMainScreen = true;
  // Reads TaskID(), since task_id has already been moved into the base.
  _divingTaskInfo->_task_id = TaskID();
  _divingTaskInfo->_task_name = Config().Title;
  _divingTaskInfo->_task_desc = Config().Desc;
}

// Gives 10 if a task of the player wants the id and 1 otherwise, also while there is no player
// yet.
float DivingTask::Demand(std::string_view id) {
  const Ref<PlayerController> player =
      PawnManager::instance ? PawnManager::instance->MainController() : nullptr;
  const Ref<PlayerTaskManager> tasks = player ? player->Host().Get<PlayerTaskManager>() : nullptr;
  const auto wants = [id](const std::shared_ptr<PawnTask>& task) {
    const auto* dive = dynamic_cast<DivingTask*>(task.get());
    const bool isRubbish =
        task->TaskID() == "diving_0" && id.starts_with("litter_");  // its offer names no kinds
    return dive && (isRubbish || Contains(dive->_divingTaskInfo->_add_param_list, id));
  };
  return tasks && std::ranges::any_of(tasks->AllTasks(), wants) ? 10 : 1;
}

// Can raise the limit but never lower it: with most 3 and mostWanted 8 a wanted id gives 8, and
// with mostWanted 2 it still gives 3.
int DivingTask::Most(std::string_view id, int most, int mostWanted) {
  return Demand(id) > 1 ? std::max(most, mostWanted) : most;
}

void DivingTask::Watch(const char* type, std::function<void(const AH_Message&)> hear) {
  // For "diving_0" this is "_0", so the listener's name begins with "DivingTask_0_". The UUID
  // keeps two tasks of one kind apart. An id without an underscore would make substr throw.
  const std::string kind = TaskID().substr(TaskID().find('_'));
  Listen(type, Format("DivingTask{0}_{1}", {kind, UUID()}), std::move(hear));
}

void DivingTask::EndPawnTask() {
  PawnTask::EndPawnTask();
  if (TStatus() == TaskStatus::SUCCESS) Pay();
}

void DivingTask::Pay() const {
  const DivingTaskInfo& offer = *_divingTaskInfo;
  const IngameTownActivityManager& town = InGameManager::instance->IngameTownActivityMgr();
  const auto coins = std::make_shared<BegItem>(kCoin);
  coins->number = offer._add_grade;
  const auto bonus = town.CreateLaborDayBonusItem(kClub, coins);  // before the coins join another stack
  const std::string extraCoins = town.GetLaborDayItemRewardDesc(kCoin, bonus ? bonus->number : 0);
  // An offer without a grade adds no empty stack.
  if (coins->number > 0) CommonUIUtils::AddItemToPlayer(coins);
  if (bonus) CommonUIUtils::AddItemToPlayer(bonus);
  OwnPlayer()->ChangePopularty(static_cast<float>(offer._add_property));
  OwnPlayer()->ChangeMoney(static_cast<float>(offer._add_money), /*has_tax=*/true);

  // The bonuses are worked out from the offer's own amounts, after the normal pay, and the results
  // go into the message below.
  const int popularity = town.ApplyLaborDayPopularityBonus(kClub, offer._add_property);
  const int money = town.ApplyLaborDayMoneyBonus(kClub, offer._add_money);
  town.TryGrantLaborDayTicket(kClub);
  town.ShowLaborDayBonusRewardQuickMsg(
      kClub,
      {extraCoins, town.GetLaborDayMoneyRewardDesc(money), town.GetLaborDayPopularityRewardDesc(popularity)},
      ItemConfig::GetData(kCoin)->Sprite(), 4);
}

std::string DivingTask::GetTitle() const { return GText::GetLocalizeText(_divingTaskInfo->_task_name); }

std::shared_ptr<PawnTaskInfo> DivingTask::GetPawnTaskInfo() {
  const auto info = PawnTask::GetPawnTaskInfo();
  info->_title = _divingTaskInfo->_task_name;
  info->_desc = _divingTaskInfo->_task_desc;
  // Drops the base's lines, so that derived tasks add their own progress to an empty list.
  info->_twoLineTxtList.clear();
  // Options and colors are matched by position, so both get an entry together, and only if there
  // is no option yet.
  if (info->_optionList.empty()) {
    info->_optionList.emplace_back("放弃任务", [this] { AskToGiveUp(); });
    info->_optionColorList.push_back(TotalGameManager::instance->GamedataAssetConfigFile().col_red);
  }
  return info;
}

void DivingTask::AskToGiveUp() {
  const std::string question = GText::GetLocalizeText(_divingTaskInfo->_task_name) + "\n" +
                               GText::GetLocalizeText("确定要放弃该任务吗?");
  // The shared pointer keeps the task alive while the question is open. The task may end in the
  // meantime, so it fails only if it isn't over.
  CommonUIUtils::ShowConfirmPanel(question, [task = shared_from_this()] {
    if (!task->IsOver()) task->SetTStatus(TaskStatus::FAIL);
    UIManager::instance->HidePanel(UIPanelIndex::MainPropertyPanel);
  });
}

void DivingTask::DescribeSave(SaveFields fields) {
  PawnTask::DescribeSave(fields);
  fields.Need("diving_task_info", *_divingTaskInfo);
}

// Counting

using Goal = DivingCountTask::Goal;
// In order: the message, the test it must pass, the number needed, the name of the progress line
// and the key that saves the number needed.
const Goal DivingCountTask::kRubbish{MESSAGE_TYPE::NEW_ITEM, IsRubbishUnderWater, 40, "拾取海底垃圾",
                                     "max_number"};
const Goal DivingCountTask::kLostProperty{MESSAGE_TYPE::ON_GET_VISITOR_LOSING_ITEM,
                                          [](auto&, auto&) { return true; }, 1};
const Goal DivingCountTask::kPlague{MESSAGE_TYPE::ON_ANIMAL_DEAD, IsTheOffersKind, 10, "捕捞量"};
const Goal DivingCountTask::kWeeds{MESSAGE_TYPE::ON_PLANT_ITEM_DEAD, IsTheOffersKind, 20, "清除量"};

DivingCountTask::DivingCountTask(std::string task_id, const Goal& goal)
    : DivingTask(std::move(task_id)), _goal(goal), _needNumber(goal.need) {}

void DivingCountTask::StartPawnTask() {
  DivingTask::StartPawnTask();
  Watch(_goal.message, [this](const AH_Message& message) {
    // The number rises only for messages that pass the test. With 10 needed, the tenth makes the
    // task ready, and later ones leave it so.
    if (_goal.counts(*_divingTaskInfo, message) && ++_this_number >= _needNumber) SetCanBeFinshed(true);
  });
}

std::shared_ptr<PawnTaskInfo> DivingCountTask::GetPawnTaskInfo() {
  const auto info = DivingTask::GetPawnTaskInfo();
  // A goal without a progress name shows no count, and DescribeSave() doesn't save one either.
  if (_goal.progressName) info->AddProgress(_goal.progressName, _this_number, _needNumber);
  return info;
}

void DivingCountTask::DescribeSave(SaveFields fields) {
  DivingTask::DescribeSave(fields);
  if (_goal.progressName) fields("this_number", _this_number, 0, kMostCounted);
  if (_goal.needKey) fields(_goal.needKey, _needNumber);
}

// Orders

DivingOrderTask::DivingOrderTask(std::string task_id, int needNumber)
    : DivingTask(std::move(task_id)), _needNumber(needNumber) {}

void DivingOrderTask::StartPawnTask() {
  DivingTask::StartPawnTask();
  // Losses are watched as well as gains, because goods can leave the bag again before the task is
  // finished.
  for (const char* type : {MESSAGE_TYPE::NEW_ITEM, MESSAGE_TYPE::REMOVE_ITEM, MESSAGE_TYPE::DELETE_ITEM})
    Watch(type, [this](const AH_Message&) { TickFunc(); });
}

void DivingOrderTask::TickFunc() {
  // Each id needs the full amount: with 5 needed, 5 of one and 4 of another aren't enough. Falling
  // short again takes the readiness back.
  SetCanBeFinshed(std::ranges::all_of(_divingTaskInfo->_add_param_list, [this](const std::string& id) {
    return OwnPlayer()->MainBeg()->GetItemNumber(id) >= _needNumber;
  }));
}

void DivingOrderTask::EndPawnTask() {
  // A task that was given up leaves the goods in the bag.
  if (TStatus() == TaskStatus::SUCCESS)  // makes room for the pay
    for (const std::string& id : _divingTaskInfo->_add_param_list)
      OwnPlayer()->MainBeg()->DeleteItem(id, _needNumber);
  DivingTask::EndPawnTask();
}

std::shared_ptr<PawnTaskInfo> DivingOrderTask::GetPawnTaskInfo() {
  const auto info = DivingTask::GetPawnTaskInfo();
  for (const std::string& id : _divingTaskInfo->_add_param_list)
    if (const ItemConfig* item = ItemConfig::GetData(id))
      info->AddProgress(item->textName, MainBag()->GetItemNumber(id), _needNumber);
  return info;
}

void DivingOrderTask::DescribeSave(SaveFields fields) {
  DivingTask::DescribeSave(fields);
  // The ids wanted are saved with the offer by the base, so just the amount is added here.
  fields("need_number", _needNumber);
}

}  // namespace seaside
