/*
 * Ties the columns of the food tag table to their members. The lists stay single texts here, so
 * whoever uses exclude_tags must split it at "&".
 */
#include "tables/FoodTagConfig.h"

namespace seaside {

const TableColumns<FoodTagConfig>& FoodTagConfig::Columns() {
  static const TableColumns<FoodTagConfig> columns{{"ID", &FoodTagConfig::ID},
                                                   {"textName", &FoodTagConfig::textName},
                                                   {"exclude_tags", &FoodTagConfig::exclude_tags},
                                                   {"tagCatgory", &FoodTagConfig::tagCatgory}};
  return columns;
}

}  // namespace seaside
