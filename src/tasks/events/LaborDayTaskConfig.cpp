/*
 * Loads the themes of Labor Day from a JSON text and replaces unusable root values with the
 * defaults from the struct's initializers. The first call of Config() runs Load() and keeps the
 * result until the program ends, so later changes to the text have no effect. GetTaskConfig()
 * searches that kept list, which is why its pointers stay valid.
 */
#include "tasks/events/LaborDayTaskConfig.h"

#include "engine/base/Files.h"
#include "engine/base/Log.h"
#include "engine/base/Text.h"
#include "engine/scene/Fields.h"

namespace seaside {

void LaborDayTaskConfigItem::Describe(Fields& fields) {
  FIELDS(task_id, task_name, buff_desc, buff_show_id, quick_msg_desc, reward_bonus_ratio, ticket_item_id,
         ticket_drop_chance, mining_ticket_drop_chance, tree_ticket_drop_chance, fishing_ticket_drop_chance,
         gathering_ticket_drop_chance);
}

void LaborDayTaskConfigRoot::Describe(Fields& fields) {
  FIELDS(cloud_class_name, cloud_object_id, cloud_field_name, buff_show_id, default_ticket_item_id,
         quick_msg_duration, default_reward_bonus_ratio, task_list);
}

const LaborDayTaskConfigRoot& LaborDayTaskConfigTable::Config() {
  static const LaborDayTaskConfigRoot config = Load();
  return config;
}

LaborDayTaskConfigRoot LaborDayTaskConfigTable::Load() {
  using Root = LaborDayTaskConfigRoot;
  const Root usual;
  std::string text;
  if (!Files::Read(Files::Content() / "texts" / Format("{0}.json", {ConfigPath}), text)) {
    Log::Warning("labor day task config not found in Resources");
    return usual;
  }
  // Filled apart from `usual`, because a failing parse may leave it half written.
  Root root;
  try {
    FromJson(root, Json::Parse(text), nullptr, ConfigPath);
  } catch (const std::exception& error) {
    Log::Warning(std::string("load labor day task config failed: ") + error.what());
    return usual;
  }
  for (const auto name : {&Root::cloud_class_name, &Root::cloud_object_id, &Root::cloud_field_name,
                          &Root::buff_show_id, &Root::default_ticket_item_id})
    if (Trim(root.*name).empty()) root.*name = usual.*name;
  if (root.quick_msg_duration <= 0) root.quick_msg_duration = usual.quick_msg_duration;
  // Unlike the duration above, 0 is kept here: it means no bonus, and only a negative ratio counts
  // as unset.
  if (root.default_reward_bonus_ratio < 0) root.default_reward_bonus_ratio = usual.default_reward_bonus_ratio;
  return root;
}

const LaborDayTaskConfigItem* LaborDayTaskConfigTable::GetTaskConfig(std::string_view taskId) {
  const auto& tasks = Config().task_list;
  const auto found = std::ranges::find(tasks, taskId, &LaborDayTaskConfigItem::task_id);
  // A blank id gives null even if an entry has an empty task_id.
  return Trim(taskId).empty() || found == tasks.end() ? nullptr : &*found;
}

}  // namespace seaside
