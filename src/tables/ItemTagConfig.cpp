/*
 * Ties the column names of item_tags.tsv to the members of a tag, so that Init can fill the rows.
 * CheckItems looks up exclude_tags by ID.
 */
#include "tables/ItemTagConfig.h"

namespace seaside {

const TableColumns<ItemTagConfig>& ItemTagConfig::Columns() {
  static const TableColumns<ItemTagConfig> columns{{"ID", &ItemTagConfig::ID},
                                                   {"textName", &ItemTagConfig::textName},
                                                   {"exclude_tags", &ItemTagConfig::exclude_tags},
                                                   {"is_show", &ItemTagConfig::is_show}};
  return columns;
}

}  // namespace seaside
