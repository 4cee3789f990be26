/*
 * Console commands that bring about events of the town on demand: the festival date, a wedding and
 * a concert.
 */
#include "ai/schedules/ScheduleAgent.h"
#include "characters/PawnManager.h"
#include "characters/state/PlayerState.h"
#include "core/InGameManager.h"
#include "engine/driver/Command.h"
#include "platform/Platform.h"
#include "social/roles/NoticeBoardRoles.h"
#include "tasks/events/IngameTownActivityManager.h"

namespace seaside {

namespace {

const Command serverDate("server_date", "The day whose festivals the offline server tells of",
                         {"month", "day"}, [](int month, int day) {
                           // Starting from today keeps the year; the lambda below holds its own
                           // copy, so the date stays put after the command returns.
                           LocalDate date = ToLocalDate();
                           date.month = month;
                           date.day = day;
                           Platform::instance().KeepFestivalsBy([date] { return date; });
                         });

const Command wedding("begin_marriage", "Announces the player's wedding with somebody", {"name_id"},
                      [](const std::string& nameId) {
                        if (!InGameManager::instance) throw std::runtime_error("no game is running");
                        InGameManager::instance->IngameTownActivityMgr().BeginMarriage(nameId);
                      });

// She plays on random days, for which scripts can't wait.
const Command concert("plan_concert", "Fu Yue plays at the campfire this evening, if it stays dry", {}, [] {
  const Ref<Fuyue> musician = PawnManager::instance->GetPlayerByPeopleNameId("fu_yue")->Host().Get<Fuyue>();
  // Plans again until a show comes up, at most 100 times, so that bad luck can't hang the game; a
  // show already planned costs no try.
  for (int tries = 0; tries < 100 && !musician->ThisShowTask(); ++tries) musician->PlanShow();
  // Comes last so that the schedule starts over with the plan in place.
  musician->Host().Get<ScheduleAgent>()->ReInitStateGoal();
});

}  // namespace

}  // namespace seaside
