/*
 * Ties each column title of the animal mood table to the member it fills, in one list that the
 * first call builds.
 */
#include "tables/AnimalHappyConfig.h"

namespace seaside {

const TableColumns<AnimalHappyConfig>& AnimalHappyConfig::Columns() {
  static const TableColumns<AnimalHappyConfig> columns{{"ID", &AnimalHappyConfig::ID},
                                                       {"Content", &AnimalHappyConfig::Content},
                                                       {"Value", &AnimalHappyConfig::Value}};
  return columns;
}

}  // namespace seaside
