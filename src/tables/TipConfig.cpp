/*
 * Maps the columns "ID" and "Name" of the tips table to fields.
 */
#include "tables/TipConfig.h"

namespace seaside {

const TableColumns<TipConfig>& TipConfig::Columns() {
  static const TableColumns<TipConfig> columns{{"ID", &TipConfig::ID}, {"Name", &TipConfig::Name}};
  return columns;
}

}  // namespace seaside
