/*
 * Ties the columns of recipes.tsv to a recipe's members. The ID has to be an item's as well, since
 * it names the product; CheckItems reports a recipe without such an item.
 */
#include "tables/RecipeConfig.h"

namespace seaside {

const TableColumns<RecipeConfig>& RecipeConfig::Columns() {
  // Add and the materials are kept as the raw text of the cell. "meat&[2:10]" stays whole here,
  // and whoever uses it has to split it, as CheckItems does.
  static const TableColumns<RecipeConfig> columns{{"ID", &RecipeConfig::ID},
                                                  {"Name", &RecipeConfig::Name},
                                                  {"Process", &RecipeConfig::Process},
                                                  {"Add", &RecipeConfig::Add},
                                                  {"Material_0", &RecipeConfig::Material_0},
                                                  {"Material_1", &RecipeConfig::Material_1},
                                                  {"Material_2", &RecipeConfig::Material_2},
                                                  {"Material_3", &RecipeConfig::Material_3},
                                                  {"Material_4", &RecipeConfig::Material_4},
                                                  {"Pripority", &RecipeConfig::Pripority},
                                                  {"ChefLevel", &RecipeConfig::ChefLevel},
                                                  {"Use", &RecipeConfig::Use}};
  return columns;
}

}  // namespace seaside
