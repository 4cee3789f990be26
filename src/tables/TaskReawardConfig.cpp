/*
 * Ties the columns of task_rewards.tsv to a reward's ID and its text.
 */
#include "tables/TaskReawardConfig.h"

namespace seaside {

const TableColumns<TaskReawardConfig>& TaskReawardConfig::Columns() {
  static const TableColumns<TaskReawardConfig> columns{{"ID", &TaskReawardConfig::ID},
                                                       {"Content", &TaskReawardConfig::Content}};
  return columns;
}

}  // namespace seaside
