/*
 * Ties the columns of surprise_box.tsv to an entry's members. The key is ItemID, which must also
 * be in the item table, or CheckItems reports it.
 */
#include "tables/SurpriseBoxConfig.h"

namespace seaside {

const TableColumns<SurpriseBoxConfig>& SurpriseBoxConfig::Columns() {
  static const TableColumns<SurpriseBoxConfig> columns{{"ItemID", &SurpriseBoxConfig::ItemID},
                                                       {"ItemName", &SurpriseBoxConfig::ItemName},
                                                       {"ItemNumber", &SurpriseBoxConfig::ItemNumber},
                                                       {"level", &SurpriseBoxConfig::level}};
  return columns;
}

}  // namespace seaside
