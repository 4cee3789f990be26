#pragma once
#include "tables/StaticTable.h"

namespace seaside {

struct PawnTaskType {
  enum : int { NORMAL_, WORK_ };
};

// The name of each task, the person to report to, and the following task.
struct TaskConfig : StaticTable<TaskConfig> {
  std::string ID, Title, Desc;
  std::string FinishPeopleId;
  int TaskType = PawnTaskType::NORMAL_;
  std::string NextTaskId;

  static constexpr const char* kPlace = "tasks.tsv";
  static const TableColumns<TaskConfig>& Columns();
};

}  // namespace seaside
