#include "ai/schedules/ScheduleAgent.h"

#include "ai/InterruptGoals.h"
#include "ai/schedules/ScheduleEntry.h"
#include "characters/PlayerState.h"
#include "core/ClockManager.h"
#include "core/InGameManager.h"
#include "dialog/FateManager.h"
#include "engine/base/Random.h"
#include "social/roles/Posters.h"
#include "tasks/IngameTownActivityManager.h"
#include "tasks/TownTask.h"
#include "tasks/TownTaskManager.h"
#include "world/WeatherManager.h"

#include <algorithm>

namespace seaside {

namespace {

const ComponentType type = ComponentType::Of<ScheduleAgent>("ScheduleAgent");

bool IsRaining() { return InGameManager::instance->WeatherMgr().TWeather() == WeatherType::RAIN_; }

// What is settled in the morning, and holds for the whole day.
struct Day {
  int weekDay;
  bool goesOut;  // a lover's evening
  bool hasShow;

  bool Fits(const Json& row) const {
    if (row.Has("built_on") && std::ranges::count(row["built_on"].Items(), Json(weekDay)) == 0) return false;
    return row.Get("outing", goesOut) == goesOut && row.Get("show", hasShow) == hasShow;
  }
};

}  // namespace

void ScheduleAgent::ReadGoalList(const Json& list) {
  PeopleStateGoalAgent::ReadGoalList(list);
  _list = list;
}

void ScheduleAgent::ReInitStateGoal() {
  constexpr float kOutingChance = 0.4f;
  PeopleStateGoalAgent::ReInitStateGoal();
  _allStateGoalList.clear();
  _allInterruptGoalList.clear();
  const Ref<AIController> owner = Host().Get<AIController>();
  const Json& list = _list;
  const bool isLover = list.Has("lover_schedule") && owner->Player()->IsLover();
  const Day day{ClockManager::instance->G_Time().WeekDay(), isLover && Random::Real() < kOutingChance, PlanShow()};

  if (list.Get("firework", false)) AddFirework();
  ReadEach(list[isLover ? "lover_schedule" : "schedule"], [&](const Json& row) {
    if (day.Fits(row)) _allStateGoalList.push_back(schedules::ScheduleEntry::Make(owner, row));
  });
  ReadEach(list["interrupts"], [&](const Json& row) { _allInterruptGoalList.push_back(MakeInterrupt(owner, row)); });
}

std::shared_ptr<InterruptStateGoal> ScheduleAgent::MakeInterrupt(Ref<AIController> owner, const Json& row) {
  const std::string& name = row.At("goal").AsText();
  if (name == "ListenGuitarGoal") return std::make_shared<ListenGuitarGoal>(owner);
  if (name == "YizhichenTransport") return std::make_shared<YizhichenTransport>(owner);
  if (name == "JoinLihuawanGuitarShowGoal")
    return std::make_shared<JoinLihuawanGuitarShowGoal>(owner, row.At("chance").AsFloat(),
                                                        row.At("listen_type").AsInt());
  if (name == "JoinMarriageGoal")
    return std::make_shared<JoinMarriageGoal>(owner, Vec2(row.At("pos")[0].AsFloat(), row.At("pos")[1].AsFloat()),
                                              row.At("faces_left").AsBool());
  throw std::runtime_error("can't find goal : " + name);
}

void ScheduleAgent::AddFirework() {
  if (!InGameManager::instance->IngameTownActivityMgr().PlayFireworkToday() || IsRaining()) return;
  const Ref<AIController> owner = Host().Get<AIController>();
  const Json row = Json::MakeObject({{"goal", "GotoFireworkShowStateGoal"},
                                     {"id", "firework_goal_" + owner->Player()->PlayerNameId()},
                                     {"time", "18:30-22:00"},
                                     {"landmark", "firework_lihuawan"},
                                     {"pause", Json::Array{600, 1200}},
                                     {"free", true}});
  _allStateGoalList.push_back(schedules::ScheduleEntry::Make(owner, row));
}

// The musician takes yesterday's poster down, and on a show day puts up one with three of her songs.
bool ScheduleAgent::PlanShow() {
  constexpr const char* kPoster = "fuyue_show_task";
  constexpr size_t kSongs = 3;
  const Ref<Fuyue> musician = Host().Get<Fuyue>();
  if (!musician) return false;
  TownTaskManager& board = InGameManager::instance->TTownTaskManager();
  board.RemoveTasksById(kPoster);
  musician->_thisTaskUUID = -1;
  musician->_thisDaySongs.clear();
  if (IsRaining() || Random::Real() <= 0.4f || !InGameManager::instance->FateMgr().HasMark("mainplot_tobeach_finished"))
    return false;

  std::vector<std::pair<std::string, std::string>> songs;
  for (const auto& [id, name] : Fuyue::_guitar_name_dict) songs.emplace_back(id, name);
  Random::Shuffle(songs);
  songs.resize(kSongs);
  std::vector<std::string> names;
  for (const auto& [id, name] : songs) {
    musician->_thisDaySongs.push_back(id);
    names.push_back(name);
  }
  const auto poster = std::make_shared<StrListTask>(kPoster, musician->NameId(), "poster_fuyue", names);
  board.AddTownTask(poster);
  musician->_thisTaskUUID = poster->UUID();
  return true;
}

}  // namespace seaside
