/*
 * Lets three townspeople put notices on the town's board. Each keeps only the UUID of a notice and
 * asks the board for the task when it is needed, so one that has been removed there counts as
 * none. New days or working hours decide when a notice goes up or comes down, and the UUIDs are
 * saved so that the link survives a load. One of the roles also invites a landowner to a show.
 */
#include "social/roles/NoticeBoardRoles.h"

#include "core/Game.h"
#include "core/InGameManager.h"
#include "core/MESSAGE_TYPE.h"
#include "core/MessageDispatcher.h"
#include "core/save/DataTranslateTool.h"
#include "dialog/FateManager.h"
#include "economy/Offers.h"
#include "engine/base/Log.h"
#include "engine/base/Random.h"
#include "engine/scene/Fields.h"
#include "items/bags/BegItem.h"
#include "social/PeopleInteract.h"
#include "social/mail/MailManager.h"
#include "social/roles/StoryShow.h"
#include "tasks/PlayerTaskManager.h"
#include "tasks/TownTask.h"
#include "tasks/TownTaskManager.h"
#include "world/BaseScene.h"
#include "world/BaseSceneManager.h"
#include "world/sky/WeatherManager.h"

namespace seaside {

namespace {

REGISTER_COMPONENT(LiuFang);
REGISTER_COMPONENT(Fuyue);
REGISTER_COMPONENT(TangYuXin);

constexpr const char *kPlainPoster = "poster_common_0", *kLunchTask = "tangyuxin_launch_task";
constexpr size_t kGoodsOfARequest = 2;
constexpr StoryShow kInvitation{"plot_breed_0", "scene_huangmenji", 0, 23};

TownTaskManager& Board() { return InGameManager::instance->TTownTaskManager(); }

}  // namespace

// ---- Liu Fang

void LiuFang::Init(Ref<PawnController> pawn) {
  SimpleWorker::Init(pawn);
  Messages().AddListener(
      MESSAGE_TYPE::NEW_ITEM,
      [this](const AH_Message& message) {
        if (const auto item = message.Param<std::shared_ptr<BegItem>>(0)) onGetNewItem(*item);
      },
      "liu_fang", this);
  // Who comes to talk doesn't have to wait for her.
  Host().Get<PeopleInteract>()->_onInvokePeopleInteractFunc = [this](const std::string&) {
    if (!CanInvite()) return false;
    kInvitation.Begin();
    return true;
  };
}

void LiuFang::onGetNewItem(const BegItem& item) {
  // The tag is tested first, so that other items don't use up the first time. The mark is the one
  // that CanInvite asks for later.
  if (!item.CheckHasTag("di_qi") || !Story().IsFirstTime("invoke_breed_task")) return;
  PlayerTaskManager::OfPlayer()->AddTask("breed_0");
  MailManager::instance->AddMailToPlayer(
      MailManager::CreateMail("liu_fang",
                              "年轻人，听说你已经拥有了自己的土地，你才来后海这多久啊，真不简单！正如你所知，"
                              "好好利用自己的土地是非常重要的，如果你对养殖感兴趣的话，非常欢迎来叽叽黄焖鸡和"
                              "我聊聊，我会教你一些养殖的知识，以及利用养殖赚钱的方法。"));
}

// Three things must hold at once: the show's time, the mark left by onGetNewItem, and her presence
// in the scene where the player is.
bool LiuFang::CanInvite() const {
  return kInvitation.IsItsTime(*this) && Story().HasMark("invoke_breed_task") &&
         BaseSceneManager::instance->GetMainPlayerScene()->HasPawn(OwnerPawn());
}

void LiuFang::OnFrame() {
  // IsDue comes first, so the scene is looked up only when the show is due.
  if (kInvitation.IsDue(*this) && CanInvite()) kInvitation.Begin();
}

// Gives null both for an unknown UUID and for a task of another type. The callers treat either as
// no request.
std::shared_ptr<HuangmenjiTask> LiuFang::ThisTask() const {
  return std::dynamic_pointer_cast<HuangmenjiTask>(Board().GetTownTaskByUUID(_taskUUID));
}

void LiuFang::onNewDay() {
  // Without a request, about seven days in ten bring a new one. A present request counts down
  // instead: posted with 5, it reaches 0 on the fifth new day and is removed on the sixth, when
  // the count would be -1.
  if (!ThisTask() && Random::Real() > 0.3f) return PostRequest();
  if (--_taskLastDay >= 0) return;
  Board().RemoveTask(ThisTask());
  _taskUUID = -1;
  _taskLastDay = 0;
}

void LiuFang::PostRequest() {
  // With fewer than two goods to choose from, nothing is posted and the fields stay as they are.
  if (_taskNeedItems.size() < kGoodsOfARequest) return;
  _taskAcqItem.clear();
  // Draws from a copy and erases each drawn good, so the two differ: if B is drawn from A, B and
  // C, the second comes from A and C. The goods must be distinct entries, or one erasure could
  // empty the pool.
  for (auto pool = _taskNeedItems; _taskAcqItem.size() < kGoodsOfARequest;
       std::erase(pool, _taskAcqItem.back()))
    _taskAcqItem.push_back(Random::OneOf(pool));
  const auto request =
      std::make_shared<HuangmenjiTask>("huangmenji_task", NameId(), kPlainPoster, _taskAcqItem);
  Board().AddTownTask(request);
  _taskUUID = request->UUID();
  _taskLastDay = Random::Int(5, 10);
}

Json LiuFang::ArchiveSave() {
  Json json = SimpleWorker::ArchiveSave();
  json["task_uuid"] = _taskUUID;
  json["task_acq_items"] = Json::MakeArray();
  for (const auto& good : _taskAcqItem) json["task_acq_items"].Push(good->ArchiveSave());
  json["task_last_day"] = _taskLastDay;
  return json;
}

void LiuFang::ArchiveLoad(const Json& json) {
  _taskUUID = json.Get("task_uuid", _taskUUID);
  // A negative count in a save is raised to 0, which ends a loaded request on the next new day.
  _taskLastDay = std::max(json.Get("task_last_day", _taskLastDay), 0);
  _taskAcqItem.clear();
  for (const Json& saved : json["task_acq_items"].Items()) {
    const auto good = std::make_shared<ShopAcquireItem>();
    good->ArchiveLoad(saved);
    _taskAcqItem.push_back(good);
  }
}

void LiuFang::Describe(Fields& fields) {
  SimpleWorker::Describe(fields);
  FIELDS(_taskNeedItems);
}

// ---- Fu Yue

const OrderedMap<std::string, std::string> Fuyue::_guitar_name_dict = [] {
  // The ids are saved and the names are printed on the poster. Changing an id drops that song from
  // existing saves.
  OrderedMap<std::string, std::string> songs;
  songs["give_my_nana_back"] = "把我的娜娜还给我";
  songs["wood"] = "木头";
  songs["beyond"] = "远方";
  songs["lazy_river"] = "懒洋洋的小河";
  songs["lazy_sun"] = "慵懒的阳光";
  songs["talk_to_how"] = "向谁倾诉";
  return songs;
}();

std::shared_ptr<TownTask> Fuyue::ThisShowTask() const { return Board().GetTownTaskByUUID(_thisTaskUUID); }

void Fuyue::OnNewDay() {
  // Planned before the base handles the new day, so that whatever runs there finds today's songs
  // and not yesterday's.
  PlanShow();
  Lovable::OnNewDay();
}

// Removes yesterday's poster. On a show day, adds one with three songs.
void Fuyue::PlanShow() {
  constexpr const char* kPoster = "fuyue_show_task";
  constexpr size_t kSongs = 3;
  Board().RemoveTasksById(kPoster);
  _thisTaskUUID = -1;
  _thisDaySongs.clear();
  const bool isRaining = InGameManager::instance->WeatherMgr().TWeather() == WeatherType::RAIN_;
  // Rain, about four days in ten, or a missing story mark mean no show. The old poster and songs
  // are already gone by then, so the day is left with none.
  if (isRaining || Random::Real() <= 0.4f || !Story().HasMark("mainplot_tobeach_finished")) return;

  std::vector<std::pair<std::string, std::string>> songs;
  for (const auto& [id, name] : _guitar_name_dict) songs.emplace_back(id, name);
  Random::Shuffle(songs);
  // Cutting a shuffled list gives three different songs. The table must hold at least three, since
  // a shorter list would be filled up with empty pairs.
  songs.resize(kSongs);
  std::vector<std::string> names;
  for (const auto& [id, name] : songs) {
    _thisDaySongs.push_back(id);
    names.push_back(name);
  }
  const auto poster = std::make_shared<StrListTask>(kPoster, NameId(), "poster_fuyue", names);
  Board().AddTownTask(poster);
  _thisTaskUUID = poster->UUID();
}

Json Fuyue::ArchiveSave() {
  Json json = Lovable::ArchiveSave();
  json["this_day_songs"] = DataTranslateTool::StrListToJson(_thisDaySongs);
  json["task_uuid"] = _thisTaskUUID;
  return json;
}

void Fuyue::ArchiveLoad(const Json& json) {
  Lovable::ArchiveLoad(json);
  _thisTaskUUID = json.Get("task_uuid", _thisTaskUUID);
  if (json.Has("this_day_songs")) DataTranslateTool::JsonToStrList(_thisDaySongs, json["this_day_songs"]);
  // Drops ids that the table doesn't know, so each song that remains after a load has a name.
  if (std::erase_if(_thisDaySongs, [](const std::string& song) { return !_guitar_name_dict.Has(song); }))
    Log::Warning("a saved song is left out");
}

// ---- Tang Yu Xin

std::shared_ptr<TownTask> TangYuXin::ThisDinnerTask() const {
  return Board().GetTownTaskByUUID(_dinnerTaskUUID);
}

void TangYuXin::OnNewDay() {
  // The saved shift belongs to the day before, so it must not hold back a request today.
  _isBackAtWork = false;
  Lovable::OnNewDay();
}

void TangYuXin::OnBeginWork() {
  // The flag is read and cleared in one step. It skips only the first start of work after a load,
  // because that shift had already had its chance of a request before the save.
  if (std::exchange(_isBackAtWork, false) || ThisDinnerTask() || !Random::Chance(0.3f)) return;
  const auto request = std::make_shared<NormalTxtTask>(kLunchTask, NameId(), kPlainPoster);
  // Clears a leftover request first, so the board holds one at most.
  Board().RemoveTasksById(kLunchTask);
  Board().AddTownTask(request);
  _dinnerTaskUUID = request->UUID();
}

void TangYuXin::OnEndWork() {
  Lovable::OnEndWork();
  Board().RemoveTasksById(kLunchTask);
}

Json TangYuXin::ArchiveSave() {
  Json json = Lovable::ArchiveSave();
  json["lunch_task_uuid"] = _dinnerTaskUUID;
  // The flag counts as well: if the game is saved again after a load but before she goes on
  // working, the shift must still be known as begun.
  json["is_at_work"] = _isBackAtWork || TWorkingState() == WorkingState::IN_WORK;
  return json;
}

void TangYuXin::ArchiveLoad(const Json& json) {
  Lovable::ArchiveLoad(json);
  _dinnerTaskUUID = json.Get("lunch_task_uuid", _dinnerTaskUUID);
  _isBackAtWork = json.Get("is_at_work", false);
}

}  // namespace seaside
