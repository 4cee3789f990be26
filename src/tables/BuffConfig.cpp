/*
 * Pairs the titles of the buff table with the members they fill. The list is a function static:
 * the first call builds it, and later calls return the same object.
 */
#include "tables/BuffConfig.h"

namespace seaside {

const TableColumns<BuffConfig>& BuffConfig::Columns() {
  static const TableColumns<BuffConfig> columns{{"BuffID", &BuffConfig::BuffID},
                                                {"TxtName", &BuffConfig::TxtName},
                                                {"Desc", &BuffConfig::Desc},
                                                {"BuffLevel", &BuffConfig::BuffLevel},
                                                {"IsShow", &BuffConfig::IsShow}};
  return columns;
}

}  // namespace seaside
