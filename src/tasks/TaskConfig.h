#pragma once
#include "tables/StaticTable.h"

namespace seaside {

struct PawnTaskType {
  enum : int { NORMAL_, WORK_ };
};

// What each task is called, who takes it in, and which one follows it.
struct TaskConfig : StaticTable<TaskConfig> {
  std::string ID, Title, Desc;
  std::string FinishPeopleId;
  int TaskType = PawnTaskType::NORMAL_;
  std::string NextTaskId;

  static constexpr const char* kPlace = "tasks.tsv";
  static const TableColumns<TaskConfig>& Columns();
};

}  // namespace seaside
