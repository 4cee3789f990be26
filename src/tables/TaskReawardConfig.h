#pragma once
#include "tables/StaticTable.h"

namespace seaside {

// How rewards of tasks are named, with a place for how much it is.
struct TaskReawardConfig : StaticTable<TaskReawardConfig> {
  std::string ID, Content;

  static constexpr const char* kPlace = "task_rewards.tsv";
  static const TableColumns<TaskReawardConfig>& Columns();
};

}  // namespace seaside
