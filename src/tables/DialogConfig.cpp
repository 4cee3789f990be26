/*
 * Links the columns of the shared talk lines to their members. NeedTags becomes a list here, while
 * Trigger and Scenes stay single texts, so their users must take them apart.
 */
#include "tables/DialogConfig.h"

namespace seaside {

const TableColumns<DialogConfig>& DialogConfig::Columns() {
  static const TableColumns<DialogConfig> columns{{"ID", &DialogConfig::ID},
                                                  {"Scenes", &DialogConfig::Scenes},
                                                  {"DialogContent", &DialogConfig::DialogContent},
                                                  {"NeedTags", &DialogConfig::NeedTags},
                                                  {"Trigger", &DialogConfig::Trigger}};
  return columns;
}

}  // namespace seaside
