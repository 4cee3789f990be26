/*
 * Connects the column headings of the task table with the fields of a row through member pointers.
 */
#include "tasks/TaskConfig.h"

namespace seaside {

const TableColumns<TaskConfig>& TaskConfig::Columns() {
  // Built at the first call and kept, so the returned reference stays valid.
  static const TableColumns<TaskConfig> columns{{"ID", &TaskConfig::ID},
                                                {"Title", &TaskConfig::Title},
                                                {"Desc", &TaskConfig::Desc},
                                                {"FinishPeopleId", &TaskConfig::FinishPeopleId},
                                                {"TaskType", &TaskConfig::TaskType},
                                                {"NextTaskId", &TaskConfig::NextTaskId}};
  return columns;
}

}  // namespace seaside
