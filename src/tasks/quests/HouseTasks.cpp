/*
 * Ties a house to the task that gives the player rights to it, and checks the conditions for the
 * villa by the sea. The deed and the lease share HandOver, which writes owner and state into the
 * HouseState: starting either task hands the house to the player, and ending a lease hands it
 * back. A lease also follows the clock's daily update to collect the rent. The villa task stands
 * apart: messages make it compare three live numbers with their goals, and success marks the story
 * and may send a letter.
 */
#include "tasks/quests/HouseTasks.h"

#include "ai/AIController.h"
#include "characters/PawnManager.h"
#include "characters/state/PlayerState.h"
#include "core/GText.h"
#include "core/Game.h"
#include "core/InGameManager.h"
#include "core/MESSAGE_TYPE.h"
#include "core/MessageDispatcher.h"
#include "core/TotalGameManager.h"
#include "core/time/G_Time.h"
#include "dialog/FateManager.h"
#include "dialog/FeatureDialogManager.h"
#include "dialog/GameEventManager.h"
#include "dialog/Talk.h"
#include "farm/animals/BreedAnimalPawn.h"
#include "homes/HouseState.h"
#include "items/bags/TBeg.h"
#include "player/PlayerController.h"
#include "social/mail/MailManager.h"
#include "tables/EventConfig.h"
#include "tasks/PlayerTaskManager.h"
#include "tasks/TaskConfig.h"
#include "ui/CommonUIUtils.h"
#include "ui/UIManager.h"
#include "ui/UIPanelIndex.h"
#include "world/BaseSceneManager.h"

namespace seaside {

namespace {

// Days count from 0 here, so 29 is the day that the task page shows as the 30th.
constexpr int kLatestRentDay = 29;

std::string NameOf(const HouseState& house) { return GText::GetLocalizeText(house._houseName); }

struct VillaDemand {
  const char* name;
  int reached, goal;
};

// Reads the numbers anew at each call. The check in TickFunc and the task page both use this list,
// so the two can't drift apart.
std::array<VillaDemand, 3> VillaDemands(PlayerState& player) {
  return {{{"获得人气", player._val_popularty.ThisValInt(), 20000},
           {"后海神珠", player.MainBeg()->GetItemNumber("hou_hai_shen_zhu"), 2},
           {"后海服务礼券", player.MainBeg()->GetItemNumber("houhai_coupon"), 100}}};
}

}  // namespace

// An empty id leaves `_house` null. The title, the page and the handing over all need a house.
HouseTask::HouseTask(std::string task_id, std::string_view house_id)
    : PawnTask(std::move(task_id)),
      _house(house_id.empty() ? nullptr : BaseSceneManager::instance->GetHouse(house_id)) {}

// The old state has to be read first, since the last line overwrites it. `owner` is null when a
// lease ends; the house list that is refreshed is that of the task's player in both cases.
void HouseTask::HandOver(Ref<PlayerState> owner, HouseOwnerState state) {
  // Nobody pays for what the fridge has used while nobody lived there.
  if (_house->THouseOwnerState() == HouseOwnerState::NONE) _house->_electricFeeDict.Clear();
  _house->owningPlayer = owner;
  OwnPlayer()->ReGetHouse();
  _house->SetTHouseOwnerState(state);
}

std::string HouseTask::GetTitle() const { return GText::GFormat(Config().Title, {NameOf(*_house)}); }

std::shared_ptr<PawnTaskInfo> HouseTask::GetPawnTaskInfo() {
  const auto info = PawnTask::GetPawnTaskInfo();
  info->_title = GetTitle();
  // Replaces the lines of the base class. A lease later puts its own lines in front of this one.
  info->_twoLineTxtList = {{"房屋位置", _house->_housePlaceStr}};
  return info;
}

Json HouseTask::ArchiveSave() {
  Json json = PawnTask::ArchiveSave();
  // The console can begin a lease without a home. Such a one isn't loaded again.
  json["house_id"] = _house ? _house->_house_id : "";
  return json;
}

void HouseTask::ArchiveLoad(const Json& json) {
  PawnTask::ArchiveLoad(json);
  // The saved id overrides whatever house the constructor found.
  _house = BaseSceneManager::instance->GetHouse(json.At("house_id").AsText());
  // Ends the load here, because the other methods use `_house` without a null check.
  if (!_house) throw std::runtime_error("no such house");
}

void HouseOwnerTask::StartPawnTask() {
  HouseTask::StartPawnTask();
  HandOver(OwnPlayer(), HouseOwnerState::BUYED);
  // One mark names this very house, the other says that some house is owned. The opening step
  // main_plot_0 looks for the second.
  Story().AddMark("house_owner_" + _house->_house_id);
  Story().AddMark("has_house_owned");
}

// Renting

HouseHireTask::HouseHireTask(std::string task_id, std::string_view house_id, int day, int hirePrice)
    : HouseTask(std::move(task_id), house_id), _day(std::min(day, kLatestRentDay)), _hirePrice(hirePrice) {}

void HouseHireTask::StartPawnTask() {
  HouseTask::StartPawnTask();
  // shared_from_this needs the task to be held by a shared_ptr already.
  Clock().dayUpdate.Add(shared_from_this(), [this] { onDayUpdate(); });
  HandOver(OwnPlayer(), HouseOwnerState::HIRED);
  // This is another of the marks that fulfil main_plot_0.
  Story().AddMark("has_house_hire");
}

// Settles the electricity, gives the house back and then empties it of people, in that order. How
// the task ended isn't looked at; the state of the house decides.
void HouseHireTask::EndPawnTask() {
  HouseTask::EndPawnTask();
  // A tenant who has bought the home keeps it.
  if (_house->THouseOwnerState() != HouseOwnerState::HIRED) return;
  if (const int bill = Truncate(_house->MonthElectricFee()); bill > 0) {
    // `paid` serves the messages. With 30 yuan and a bill of 50 it is 30, so the player reads that
    // 30 were paid and 20 waived. A negative balance gives 0 and drops the first message.
    const int paid = std::clamp(OwnPlayer()->_val_money.ThisValInt(), 0, bill);
    OwnPlayer()->ChangeMoney(-static_cast<float>(bill));
    if (paid > 0) CommonUIUtils::AddQuickMsg(GText::GFormat("退租结清电费{0}元", {paid}));
    if (paid < bill) CommonUIUtils::AddQuickMsg(GText::GFormat("付不起的{0}元电费就免了", {bill - paid}));
  }
  // HandOver clears the fees only of a house that had no owner. This one is still HIRED, so it
  // must be done here.
  _house->_electricFeeDict.Clear();
  HandOver(nullptr, HouseOwnerState::NONE);
  // Whoever is still inside leaves, since the door is locked from now on.
  BaseSceneManager& town = *BaseSceneManager::instance;
  for (const Ref<PlayerState>& person : PawnManager::instance->AllPawns()) {
    const Ref<BaseScene> here = town.GetPawnScene(person->Controller());
    if (!here || here->ReleventHouseState() != _house) continue;
    // People led by an AIController get BeginAnew before the move; all others are just moved.
    if (const Ref<AIController> mind = person->Host().Get<AIController>()) mind->BeginAnew();
    town.DirectPawnChangeScene(person->Controller(),
                               here->GetNearestEntranceToOuter(person->Host().Position()));
  }
}

// Collects the rent. It is called at each change of day and returns unless the due day has come.
void HouseHireTask::onDayUpdate() {
  if (Clock().Day() != _day) return;
  const EventConfig& news = *EventConfig::GetData("house_hire_success");
  // With a rent of 500 and 300 in hand `paid` is 300: the notice names 300, and the line added
  // below waives the other 200.
  const int paid = std::clamp(OwnPlayer()->_val_money.ThisValInt(), 0, _hirePrice);
  OwnPlayer()->ChangeMoney(-static_cast<float>(_hirePrice), /*has_tax=*/true);
  std::string text =
      GText::GFormat(paid > 0 ? news.Desc : "房屋租赁-{0}到了结算日，你一分钱也没有，房东说这个月就免了。",
                     {NameOf(*_house), paid});
  // If nothing was paid, the main text already waives the whole month, so this line is left out.
  if (paid > 0 && paid < _hirePrice)
    text += "\n" + GText::GFormat("还差的{0}元，房东这次不要了。", {_hirePrice - paid});
  InGameManager::instance->GameEventMgr().AddGameEvent(GameEventManager::CreateSimpleEvent(news.Title, text));
}

std::shared_ptr<PawnTaskInfo> HouseHireTask::GetPawnTaskInfo() {
  const auto info = HouseTask::GetPawnTaskInfo();
  // Puts the due day and the rent before the address. `_day` counts from 0, so 14 is shown as the
  // 15th.
  info->_twoLineTxtList.insert(info->_twoLineTxtList.begin(),
                               {{"结算日", GText::GFormat("每月{0}日", {_day + 1})},
                                {"月租金", GText::GFormat("{0}元", {_hirePrice})}});
  // The button is added only where the base class offers no option, and its colour is pushed along
  // with it.
  if (info->_optionList.empty()) {
    info->_optionList.emplace_back("中止租赁", [this] { AskToCancel(); });
    info->_optionColorList.push_back(TotalGameManager::instance->GamedataAssetConfigFile().col_red);
  }
  return info;
}

void HouseHireTask::AskToCancel() {
  if (_house->Host().GetBelow<BreedAnimalPawn>())  // nobody could feed it any more
    return CommonUIUtils::AddQuickMsg("屋里还有动物，先把它们带走再退租");
  // The captured shared_ptr keeps the task alive until the player has answered.
  const auto cancel = [task = shared_from_this()](Ref<PlayerState>, Ref<PlayerState>) {
    // A cancelled lease counts as SUCCESS, just as in InterruptHire.
    task->SetTStatus(TaskStatus::SUCCESS);
    CommonUIUtils::AddQuickMsg(Word("cancel_hire_finished"));
  };
  FeatureDialogManager& dialogs = Dialogs();
  const auto question = dialogs.GetFeatureDialog("cancel_hire");
  question->content = GText::GetLocalizeText(question->content);
  // A deed only adds a warning to the question; the lease can still be cancelled.
  if (PlayerTaskManager::OfPlayer()->GetTaskByID("house_own"))
    question->content += "\n" + GText::GetLocalizeText(
                                    "<color=red>您已经有自己的房子了，这里退租后只能买，不能再租。</color>");
  question->selection_list = {talk::Costly(FeatureSelection::CreateDelegateSelection("确定", cancel)),
                              FeatureSelection::CreateDelegateSelection("取消")};
  // Else the dialogue box would wait until it closes.
  UIManager::instance->HidePanel(UIPanelIndex::MainPropertyPanel);
  dialogs.InvokeDownDialog(question, _house->_houseName, OwnPlayer());
}

Json HouseHireTask::ArchiveSave() {
  Json json = HouseTask::ArchiveSave();
  json["day"] = _day;
  json["hire_price"] = _hirePrice;
  return json;
}

void HouseHireTask::ArchiveLoad(const Json& json) {
  // The base class has to load first: it finds `_house`, whose price is the default for a save
  // without "hire_price".
  HouseTask::ArchiveLoad(json);
  // A missing day becomes 0, and one such as 40 becomes 29.
  _day = std::clamp(json.Get("day", 0), 0, kLatestRentDay);
  _hirePrice = json.Get("hire_price", _house->_houseHirePrice);
}

// The house by the sea

void BeachVillaTask::StartPawnTask() {
  PawnTask::StartPawnTask();
  // The messages only give the occasion. What they carry is ignored, and all the numbers are read
  // again.
  for (const char* type :
       {MESSAGE_TYPE::NEW_ITEM, MESSAGE_TYPE::FATE_CHANGED, MESSAGE_TYPE::ON_ADD_POPULARTY})
    Listen(type, "BeachVillaTask", [this](const AH_Message&) { TickFunc(); });
}

// The goals must be met at the same moment: 20000 popularity, 2 pearls and 99 coupons are not
// enough. Earlier checks leave nothing behind, so what has been spent since no longer counts.
void BeachVillaTask::TickFunc() {
  const auto isMet = [](const VillaDemand& demand) { return demand.reached >= demand.goal; };
  if (std::ranges::all_of(VillaDemands(*OwnPlayer()), isMet)) SetTStatus(TaskStatus::SUCCESS);
}

void BeachVillaTask::EndPawnTask() {
  PawnTask::EndPawnTask();
  if (TStatus() != TaskStatus::SUCCESS) return;
  Story().AddMark("has_finished_housetask");
  // This mark guards the letter, so that it goes out once even if the task is passed again.
  if (Story().HasMark("has_send_houseplot_mail_2")) return;
  MailManager::instance->AddMailToPlayer(
      MailManager::CreateMail("gao_zhen_zhang",
                              "好久不见，年轻人，有空来梨花湾边的小别墅一趟吗？（我在这曾经和你聊过，你还记得"
                              "吧？）我有些事需要和你说。"));
  Story().AddMark("has_send_houseplot_mail_2");
  CommonUIUtils::AddQuickMsg("<color=yellow>您收到了一封来自高镇长的信件，赶紧去查收吧！</color>");
}

std::shared_ptr<PawnTaskInfo> BeachVillaTask::GetPawnTaskInfo() {
  const auto info = PawnTask::GetPawnTaskInfo();
  info->_twoLineTxtList.clear();
  for (const auto& [name, reached, goal] : VillaDemands(*OwnPlayer())) info->AddProgress(name, reached, goal);
  return info;
}

}  // namespace seaside
