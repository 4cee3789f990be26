#pragma once
#include "tables/StaticTable.h"

namespace seaside {

// The texts for the rewards of tasks, with a place for the amount.
struct TaskReawardConfig : StaticTable<TaskReawardConfig> {
  std::string ID, Content;

  static constexpr const char* kPlace = "task_rewards.tsv";
  static const TableColumns<TaskReawardConfig>& Columns();
};

}  // namespace seaside
