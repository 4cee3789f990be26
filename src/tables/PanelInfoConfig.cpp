/*
 * Ties the columns of panels.tsv to a panel's members. The sorting order is a number, the other
 * two are texts.
 */
#include "tables/PanelInfoConfig.h"

namespace seaside {

const TableColumns<PanelInfoConfig>& PanelInfoConfig::Columns() {
  static const TableColumns<PanelInfoConfig> columns{{"ID", &PanelInfoConfig::ID},
                                                     {"ResID", &PanelInfoConfig::ResID},
                                                     {"SortingOrder", &PanelInfoConfig::SortingOrder}};
  return columns;
}

}  // namespace seaside
