/*
 * Turns a townsperson's goal list into the goals of one day. ReadGoalList keeps the JSON, and
 * ReInitStateGoal rebuilds both goal lists from it: it settles the conditions of the day once,
 * drops the schedule rows that don't fit them and makes goals of the others. Working hours aren't
 * stored anywhere; they are read back from the planned goals, so they change with each planning.
 */
#include "ai/schedules/ScheduleAgent.h"

#include "ai/InterruptGoals.h"
#include "ai/schedules/ScheduleEntry.h"
#include "characters/state/PlayerState.h"
#include "core/GText.h"
#include "core/Game.h"
#include "core/GlobalDefinition.h"
#include "core/InGameManager.h"
#include "core/time/G_Time.h"
#include "engine/base/Lists.h"
#include "social/roles/NoticeBoardRoles.h"
#include "social/roles/Romance.h"
#include "tasks/events/IngameTownActivityManager.h"
#include "world/sky/WeatherManager.h"

#include <algorithm>

namespace seaside {

namespace {

REGISTER_COMPONENT(ScheduleAgent);

bool IsRaining() { return InGameManager::instance->WeatherMgr().TWeather() == WeatherType::RAIN_; }

// The conditions of a day. They are decided in the morning.
struct Day {
  int weekDay;
  bool goesOut;  // a lover's evening
  bool hasShow;

  // A row that leaves out "outing" or "show" is given the day's own value and so passes that test.
  // With "built_on": [5, 6], a row is dropped when weekDay is 2.
  bool Fits(const Json& row) const {
    if (row.Has("built_on") && !Contains(row["built_on"].Items(), Json(weekDay))) return false;
    return row.Get("outing", goesOut) == goesOut && row.Get("show", hasShow) == hasShow;
  }
};

}  // namespace

void ScheduleAgent::ReadGoalList(const Json& list) {
  PeopleStateGoalAgent::ReadGoalList(list);
  _list = list;
}

void ScheduleAgent::ReInitStateGoal() {
  PeopleStateGoalAgent::ReInitStateGoal();
  // Without this, each planning would add its goals to those of the day before.
  _allStateGoalList.clear();
  _allInterruptGoalList.clear();
  const Ref<AIController> owner = Host().Get<AIController>();
  const Json& list = _list;
  // A lover whose list has no "lover_schedule" keeps to "schedule", and goesOut is then false as
  // well, whatever tags the role has.
  const bool isLover = list.Has("lover_schedule") && owner->Player()->IsLover();
  const Ref<Worker> role = Host().Get<Worker>();
  const Ref<Fuyue> musician = Host().Get<Fuyue>();
  const Day day{Clock().WeekDay(), isLover && role && role->CheckHasStatusTag(Romance::kGoesOut),
                musician && musician->ThisShowTask()};

  if (list.Get("firework", false)) AddFirework();
  ReadEach(list[isLover ? "lover_schedule" : "schedule"], [&](const Json& row) {
    if (day.Fits(row)) _allStateGoalList.push_back(schedules::ScheduleEntry::Make(owner, row));
  });
  ReadEach(list["interrupts"],
           [&](const Json& row) { _allInterruptGoalList.push_back(MakeInterrupt(owner, row)); });
  // Comes last, so that a role that asks for WorkingHours() here gets those of the new plan.
  if (role) role->OnDayPlanned();
}

std::vector<SimpleTimeSection> ScheduleAgent::WorkingHours() const {
  std::vector<SimpleTimeSection> hours;
  // Goals that aren't schedule entries, and entries that aren't work, such as the way to the
  // firework, are passed over. The sections keep the order of the rows.
  for (const auto& goal : _allStateGoalList)
    if (const auto* entry = dynamic_cast<const schedules::ScheduleEntry*>(goal.get());
        entry && entry->IsWork())
      hours.push_back(entry->Hours());
  return hours;
}

bool ScheduleAgent::IsWorkingHour() const {
  return std::ranges::any_of(WorkingHours(), [now = Clock().ToSimpleTime()](const SimpleTimeSection& shift) {
    return shift.CheckIsInSection(now);
  });
}

std::string ScheduleAgent::WorkingHoursText() const {
  const auto two = [](int number) { return GlobalDefinition::formatTime(std::to_string(number), 2); };
  std::string text;
  for (const SimpleTimeSection& section : WorkingHours()) {
    const SimpleTime &from = section.start, &to = section.end;
    text += (text.empty() ? "" : GText::GetLocalizeText("、")) +
            Format("{0}:{1} ~ {2}:{3}", {two(from.Hour), two(from.Minute), two(to.Hour), two(to.Minute)});
  }
  return text;
}

// Needs no agent, so that ScheduleCheck can build the same goals to test a row. It passes a null
// owner, which the constructors called here have to accept.
std::shared_ptr<InterruptStateGoal> ScheduleAgent::MakeInterrupt(Ref<AIController> owner, const Json& row) {
  const std::string& name = row.At("goal").AsText();
  if (name == "ListenGuitarGoal") return std::make_shared<ListenGuitarGoal>(owner);
  if (name == "YizhichenTransport") return std::make_shared<YizhichenTransport>(owner);
  if (name == "JoinLihuawanGuitarShowGoal")
    return std::make_shared<JoinLihuawanGuitarShowGoal>(owner, row.At("chance").AsFloat(),
                                                        row.At("listen_type").AsInt());
  if (name == "JoinMarriageGoal")
    return std::make_shared<JoinMarriageGoal>(
        owner, Vec2(row.At("pos")[0].AsFloat(), row.At("pos")[1].AsFloat()), row.At("faces_left").AsBool());
  throw std::runtime_error("can't find goal : " + name);
}

void ScheduleAgent::AddFirework() {
  // The weather counts as it is at planning; rain that begins later doesn't take the goal out of
  // the list.
  if (!InGameManager::instance->IngameTownActivityMgr().PlayFireworkToday() || IsRaining()) return;
  const Ref<AIController> owner = Host().Get<AIController>();
  // Written as a row so that it is built like the entries from the goal list, but it doesn't pass
  // through Day::Fits.
  const Json row = Json::MakeObject({{"goal", "GotoFireworkShowStateGoal"},
                                     {"id", "firework_goal_" + owner->Player()->PlayerNameId()},
                                     {"time", "18:30-22:00"},
                                     {"landmark", "firework_lihuawan"},
                                     {"pause", Json::Array{600, 1200}},
                                     {"free", true}});
  _allStateGoalList.push_back(schedules::ScheduleEntry::Make(owner, row));
}

}  // namespace seaside
