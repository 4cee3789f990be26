/*
 * Ties the columns of pages.tsv to a page's texts. The list is a static local, so the returned
 * reference stays valid.
 */
#include "tables/StaticDialogConfig.h"

namespace seaside {

const TableColumns<StaticDialogConfig>& StaticDialogConfig::Columns() {
  static const TableColumns<StaticDialogConfig> columns{{"ID", &StaticDialogConfig::ID},
                                                        {"content", &StaticDialogConfig::content},
                                                        {"replycontent", &StaticDialogConfig::replycontent}};
  return columns;
}

}  // namespace seaside
