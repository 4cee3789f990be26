/*
 * Keeps the posters of the town's bulletin board and the diving offers of the week. A game starts
 * with six fixed posters and three random offers; the offers are drawn again on the day whose
 * WeekDay is 0. Posters are found by task id, number or person, and changes through AddTownTask
 * and RemoveTask are announced by message. The manager also gives posters their numbers and saves
 * that counter with both lists. Loading creates a blank object of the right class for each record
 * and then fills it.
 */
#include "tasks/TownTaskManager.h"

#include "core/Game.h"
#include "core/KeptText.h"
#include "core/MESSAGE_TYPE.h"
#include "core/MessageDispatcher.h"
#include "core/TotalGameManager.h"
#include "core/save/LoadEach.h"
#include "core/time/G_Time.h"
#include "engine/base/Lists.h"
#include "engine/base/Numbers.h"
#include "engine/base/Random.h"
#include "tables/ItemConfig.h"
#include "tasks/TaskConfig.h"

namespace seaside {

namespace {

using Poster = TownTaskManager::Poster;
using Offer = TownTaskManager::Offer;

// The id also names the template: "akea_main" uses "poster_akea_main".
constexpr struct {
  const char *id, *owner;
} kFixedPosters[] = {{"akea_main", "akea"},     {"mlr_main", "fu_meng"},    {"diving_main", "hai_ge"},
                     {"como_main", "wang_yin"}, {"zhulin_main", "tao_lin"}, {"baleng_main", "baleng"}};

constexpr size_t kOffersOfAWeek = 3;
constexpr std::array kMarketCatch{"long_xia", "suo_zi_xie", "mao_yan_luo",  "mao_ge",
                                  "hai_shen", "lu_yu",      "xiao_chou_yu", "hai_dan"};
constexpr std::array kPlagues{"long_xia", "suo_zi_xie",   "mao_yan_luo", "mao_ge",    "hai_shen",
                              "lu_yu",    "xiao_chou_yu", "hai_dan",     "ying_wu_yu"};
struct SeaPlant {
  const char *id, *name;
};
constexpr std::array<SeaPlant, 4> kWeeds{{{"plant_shuicao", "水草"},
                                          {"plant_sponges_red", "红海绵"},
                                          {"plant_sponges_yellow", "黄海绵"},
                                          {"plant_coral_purple", "紫珊瑚"}}};
constexpr std::array kDelicacies{"bao_yu", "lan_bao_yu", "tian_chun_yu", "shi_ban_yu"};

// Neither this nor NameOf checks for a missing row, so each id that the offers below look up must
// be in the item table.
int PriceOf(const char* itemId) { return ItemConfig::GetData(itemId)->Reference_Price; }
const std::string& NameOf(const char* itemId) { return ItemConfig::GetData(itemId)->textName; }

// Makes an offer with the usual reward.
Offer MakeOffer(const char* taskId, std::vector<std::string> itemIds = {},
                std::initializer_list<FormatValue> names = {}) {
  // The row must exist, because it is used without a check. The rewards set below are defaults
  // that some creators replace.
  const TaskConfig& row = *TaskConfig::GetData(taskId);
  const Offer offer = std::make_shared<DivingTaskInfo>();
  offer->_task_id = taskId;
  offer->_task_name = KeptText(row.Title, names);
  offer->_task_desc = KeptText(row.Desc, names);
  offer->_add_param_list = std::move(itemIds);
  offer->_add_grade = 40;
  offer->_add_property = 50;
  offer->_add_money = 200;
  return offer;
}

Offer CreateDivingTaskInfo_0() { return MakeOffer("diving_0"); }

Offer CreateDivingTaskInfo_1() {
  // A copy, because the constant can't be shuffled. Taking the first three after the shuffle gives
  // three different animals.
  auto ids = kMarketCatch;
  Random::Shuffle(ids);
  const Offer offer =
      MakeOffer("diving_1", {ids[0], ids[1], ids[2]}, {NameOf(ids[0]), NameOf(ids[1]), NameOf(ids[2])});
  offer->_add_grade = 50;
  // Pays 80 percent of the price of ten of each: prices of 30, 20 and 25 add up to 75, times 10 is
  // 750, and the reward is 600.
  offer->_add_money =
      Truncate(static_cast<float>((PriceOf(ids[0]) + PriceOf(ids[1]) + PriceOf(ids[2])) * 10) * 0.8f);
  return offer;
}

Offer CreateDivingTaskInfo_3() {
  const char* id = Random::OneOf(kPlagues);
  return MakeOffer("diving_3", {id}, {NameOf(id)});
}

Offer CreateDivingTaskInfo_4() {
  // The plant's name comes from the array above, so it needs no row in the item table.
  const SeaPlant plant = Random::OneOf(kWeeds);
  return MakeOffer("diving_4", {plant.id}, {plant.name});
}

Offer CreateDivingTaskInfo_5() {
  const char* id = Random::OneOf(kDelicacies);
  const Offer offer = MakeOffer("diving_5", {id});
  offer->_add_property = 60;
  // Pays nine times the price plus a fifth: a price of 100 gives 1080.
  offer->_add_money = Truncate(static_cast<float>(PriceOf(id)) * 1.2f * 9);
  return offer;
}

// These names must equal what TypeName returns in each class. A new kind of poster needs a line
// here, or its records can't be loaded.
Poster BlankPoster(const std::string& type) {
  if (type == "town_task") return std::make_shared<TownTask>();
  if (type == "normal_txt_task") return std::make_shared<NormalTxtTask>();
  if (type == "huangmenji_task") return std::make_shared<HuangmenjiTask>();
  if (type == "strlist_task") return std::make_shared<StrListTask>();
  if (type == "npc_help_task") return std::make_shared<NpcHelpTask>();
  throw std::runtime_error("no such kind of poster: " + type);
}

// Skips broken records.
template <class Record, class MakeBlank>
std::vector<std::shared_ptr<Record>> LoadAll(const Json& records, MakeBlank makeBlank) {
  std::vector<std::shared_ptr<Record>> list;
  LoadEach(records.Items(), "a saved notice is left out", [&](const Json& json) {
    // Called inside the guarded step, so an unknown kind costs only its own record. The record
    // joins the list after it has loaded completely, so no half-filled one gets in.
    const std::shared_ptr<Record> record = makeBlank(json);
    record->ArchiveLoad(json);
    list.push_back(record);
  });
  return list;
}

void AnnounceTasks() { Send(MESSAGE_TYPE::ON_TOWN_TASK_UPDATE); }

}  // namespace

void DivingTaskInfo::DescribeSave(SaveFields fields) {
  fields("add_grade", _add_grade);
  fields("add_property", _add_property);
  fields("add_money", _add_money);
  fields.Need("task_id", _task_id);
  fields("task_name", _task_name);
  fields("task_desc", _task_desc);
  // An empty list is left out when writing, but reading still asks for it.
  if (fields.IsReading() || !_add_param_list.empty()) fields("add_param_list", _add_param_list);
}

void TownTaskManager::Init() {
  const Json asset = GameDataAssetConfigFile::LoadTextAsset(
      TotalGameManager::instance->GamedataAssetConfigFile()._town_task_config_asset);
  // If two entries share an id, the later one replaces the earlier.
  for (const Json& entry : asset["town_task_list"].Items()) _taskDataDict[entry.Get("id", "")] = entry;
}

void TownTaskManager::OnGameStart() {
  for (const auto& [id, owner] : kFixedPosters)
    _allTownTaskList.push_back(std::make_shared<TownTask>(id, owner, std::string("poster_") + id));
  Clock().dayUpdate.Add(this, [this] { onNewDay(); });
  RegenerateDivingTaskInfo();
}

// Raises the counter first and returns the new value, so TaskUUID holds the last number given out.
// The sum is made in 64 bits so that it can't overflow.
int TownTaskManager::NextTaskUUID() { return TaskUUID = Wrap32(int64_t{TaskUUID} + 1); }

void TownTaskManager::AddTownTask(const Poster& task) {
  // An empty or already listed poster isn't added, but the message goes out all the same.
  if (task && !HasTask(task)) _allTownTaskList.push_back(task);
  AnnounceTasks();
}

// Takes its own pointer: a reference to an element of the list would change while erase moves the
// elements.
void TownTaskManager::RemoveTask(Poster task) {
  if (std::erase(_allTownTaskList, task) > 0) AnnounceTasks();
}

// Takes a copy of the id, because a caller may pass the TaskId of a poster that is destroyed here.
// Each removal sends its own message.
void TownTaskManager::RemoveTasksById(std::string taskId) {
  while (const Poster task = GetTownTaskById(taskId)) RemoveTask(task);
}

Poster TownTaskManager::GetTownTaskById(std::string_view taskId) const {
  const auto found = std::ranges::find(_allTownTaskList, taskId, &TownTask::TaskId);
  return found == _allTownTaskList.end() ? nullptr : *found;
}

Poster TownTaskManager::GetTownTaskByUUID(int uuid) const {
  const auto found = std::ranges::find(_allTownTaskList, uuid, &TownTask::UUID);
  return found == _allTownTaskList.end() ? nullptr : *found;
}

std::shared_ptr<NpcHelpTask> TownTaskManager::GetNpcHelpTaskByPlayerNameId(std::string_view nameId) const {
  for (const Poster& task : _allTownTaskList)
    if (auto help = std::dynamic_pointer_cast<NpcHelpTask>(task);
        help && help->TargetPlayerNameId() == nameId)
      return help;
  return nullptr;
}

bool TownTaskManager::HasTask(const Poster& task) const { return Contains(_allTownTaskList, task); }

void TownTaskManager::onNewDay() {
  // On other days the offers stay as they are.
  if (Clock().WeekDay() == 0) RegenerateDivingTaskInfo();
}

void TownTaskManager::RegenerateDivingTaskInfo() {
  std::array creators{CreateDivingTaskInfo_0, CreateDivingTaskInfo_1, CreateDivingTaskInfo_3,
                      CreateDivingTaskInfo_4, CreateDivingTaskInfo_5};
  // The first three of the five shuffled creators give three different kinds of offer.
  // kOffersOfAWeek must not exceed the number of creators, as the index isn't checked.
  Random::Shuffle(creators);
  _thisDivingTaskInfoList.clear();
  for (size_t i = 0; i < kOffersOfAWeek; ++i) _thisDivingTaskInfoList.push_back(creators[i]());
}

Json TownTaskManager::ArchiveSave() {
  Json json = Json::MakeObject({{"task_uuid", TaskUUID}, {"all_tasks", Json::MakeArray()}});
  for (const Poster& task : _allTownTaskList) json["all_tasks"].Push(task->ArchiveSave());
  // Without offers this loop doesn't run and the key isn't written, while "all_tasks" is there
  // even when empty.
  for (const Offer& offer : _thisDivingTaskInfoList) json["diving_taskinfo_list"].Push(offer->ArchiveSave());
  return json;
}

void TownTaskManager::ArchiveLoad(const Json& json) {
  // Restored so that new posters continue after the numbers in the save and don't repeat them.
  TaskUUID = json.Get("task_uuid", TaskUUID);
  // Loaded posters replace the fixed ones from OnGameStart, so those don't appear twice. A save
  // without the key leaves the present posters in place.
  if (json.Has("all_tasks"))
    _allTownTaskList = LoadAll<TownTask>(
        json["all_tasks"], [](const Json& record) { return BlankPoster(record.Get("task_type", "")); });
  _thisDivingTaskInfoList = LoadAll<DivingTaskInfo>(
      json["diving_taskinfo_list"], [](const Json&) { return std::make_shared<DivingTaskInfo>(); });
}

}  // namespace seaside
