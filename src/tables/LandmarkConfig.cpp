/*
 * Ties the columns of landmarks.tsv to four text members. The list is built on the first call, and
 * later calls return the same one.
 */
#include "tables/LandmarkConfig.h"

namespace seaside {

const TableColumns<LandmarkConfig>& LandmarkConfig::Columns() {
  static const TableColumns<LandmarkConfig> columns{{"ID", &LandmarkConfig::ID},
                                                    {"Name", &LandmarkConfig::Name},
                                                    {"Desc", &LandmarkConfig::Desc},
                                                    {"Type", &LandmarkConfig::Type}};
  return columns;
}

}  // namespace seaside
