#include "core/InGameManager.h"
#include "engine/driver/Command.h"
#include "platform/Platform.h"
#include "tasks/events/IngameTownActivityManager.h"

namespace seaside {

namespace {

const Command serverDate("server_date", "The day whose festivals the offline server tells of",
                         {"month", "day"}, [](int month, int day) {
                           LocalDate date = ToLocalDate();
                           date.month = month;
                           date.day = day;
                           Platform::instance().KeepFestivalsBy(date);
                         });

const Command wedding("begin_marriage", "Announces the player's wedding with somebody", {"name_id"},
                      [](const std::string& nameId) {
                        if (!InGameManager::instance) throw std::runtime_error("no game is running");
                        InGameManager::instance->IngameTownActivityMgr().BeginMarriage(nameId);
                      });

}  // namespace

}  // namespace seaside
