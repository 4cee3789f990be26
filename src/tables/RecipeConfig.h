#pragma once
#include "tables/StaticTable.h"

namespace seaside {

// The recipes for cooking, brewing and mixing. The id is the product's.
struct RecipeConfig : StaticTable<RecipeConfig> {
  std::string ID, Name;
  std::string Process;  // how the appliance prepares it: "stew", "fry"
  std::string Add;      // the additional effects of the dish: "baoshi:20&blood:15"
  // Each is an item or a tag of items, optionally with a number: "meat&[2:10]".
  std::string Material_0, Material_1, Material_2, Material_3, Material_4;
  int Pripority = 0;  // if several recipes fit, the highest is used
  int ChefLevel = 0;  // the cooking skill for the best result
  int Use = 0;        // 0: not used

  static constexpr const char* kPlace = "recipes.tsv";
  static const TableColumns<RecipeConfig>& Columns();
};

}  // namespace seaside
