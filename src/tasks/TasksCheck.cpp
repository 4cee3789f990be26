/*
 * Looks up the ids that tasks, quest rules and seasonal events refer to, and logs an error for
 * those without a target. Expect only logs and never stops the run, so one run can report several
 * broken ids. The array at the end gives both checks a name.
 */
#include "engine/base/Files.h"
#include "engine/base/Log.h"
#include "engine/base/Text.h"
#include "engine/driver/ContentCheck.h"
#include "tables/BuffConfig.h"
#include "tables/ItemConfig.h"
#include "tasks/TaskConfig.h"
#include "tasks/events/LaborDayTaskConfig.h"
#include "tasks/events/MidAutumnEvent.h"
#include "tasks/quests/QuestStep.h"

namespace seaside {

namespace {

void Expect(bool isThere, std::string_view where, std::string_view id) {
  if (!isThere) Log::Error(Format("{0}: \"{1}\" leads nowhere", {where, id}));
}

void ExpectItem(std::string_view where, const std::string& id) { Expect(ItemConfig::GetData(id), where, id); }

void CheckTasks() {
  for (const TaskConfig& task : TaskConfig::Rows()) {
    const std::string& person = task.FinishPeopleId;
    // An empty id means that no task follows, which is correct.
    Expect(task.NextTaskId.empty() || TaskConfig::GetData(task.NextTaskId), task.ID, task.NextTaskId);
    // The person "akea" needs the file texts/people/akea.json in the content folder; a task
    // without a person passes.
    Expect(
        person.empty() || std::filesystem::exists(Files::Content() / "texts" / "people" / (person + ".json")),
        task.ID, person);
  }
  for (const QuestRule& rule : QuestRule::All()) Expect(TaskConfig::GetData(rule.id), "quest lines", rule.id);
}

void CheckSeasons() {
  for (const LaborDayTaskConfigItem& theme : LaborDayTaskConfigTable::Config().task_list)
    Expect(BuffConfig::GetData(theme.buff_show_id), theme.task_id, theme.buff_show_id);

  const MidAutumnEvent::Config& autumn = MidAutumnEvent::Settings();
  for (const Json& offer : autumn.sale_items.Items()) ExpectItem("MidAutumnEvent", offer.Get("item_id", ""));
  for (const MidAutumnEvent::Riddle& riddle : autumn.riddles) {
    // The single answer is looked up for each riddle, in addition to its list of answers.
    ExpectItem("MidAutumnEvent", riddle.answer_item_id);
    for (const std::string& id : riddle.answer_item_ids) ExpectItem("MidAutumnEvent", id);
  }

  std::string text;
  Files::Read(Files::Content() / "cloud" / "chirstmas_egg_config.json", text);
  const Json gifts = Json::Parse(text);
  for (const auto& [id, gift] : gifts.Members()) ExpectItem("chirstmas_egg_config", gift.Get("item_id", ""));
}

const ContentCheck checks[] = {{"tasks", CheckTasks}, {"seasons", CheckSeasons}};

}  // namespace

}  // namespace seaside
