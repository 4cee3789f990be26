#pragma once
#include <string>
#include <vector>

namespace seaside {

class Fields;

// A kind of work that can be the theme of a day. Empty texts and negative numbers mean the default.
struct LaborDayTaskConfigItem {
  std::string task_id, task_name;
  std::string buff_desc, buff_show_id, quick_msg_desc;
  float reward_bonus_ratio = -1;
  std::string ticket_item_id;
  float ticket_drop_chance = 0;
  float mining_ticket_drop_chance = -1, tree_ticket_drop_chance = -1, fishing_ticket_drop_chance = -1,
        gathering_ticket_drop_chance = -1;

  void Describe(Fields& fields);
};

struct LaborDayTaskConfigRoot {
  // The server record with today's theme
  std::string cloud_class_name = "game_static", cloud_object_id = "6a0c1d2e3f405162738495a1",
              cloud_field_name = "labor_day_task_type";
  std::string buff_show_id = "labor_day_task";
  std::string default_ticket_item_id = "gong_shi_quan";
  float quick_msg_duration = 6;
  float default_reward_bonus_ratio = 0.5f;
  std::vector<LaborDayTaskConfigItem> task_list;

  void Describe(Fields& fields);
};

// The themes of Labor Day. They are read once.
class LaborDayTaskConfigTable {
 public:
  static constexpr const char* ConfigPath = "labor_day_task_config";

  static const LaborDayTaskConfigRoot& Config();
  static LaborDayTaskConfigRoot Load();  // returns no themes if the text is missing or broken
  static const LaborDayTaskConfigItem* GetTaskConfig(std::string_view taskId);
};

}  // namespace seaside
