#pragma once
#include "tables/StaticTable.h"

namespace seaside {

// What can be cooked, brewed and mixed. The id is that of the item it gives.
struct RecipeConfig : StaticTable<RecipeConfig> {
  std::string ID, Name;
  std::string Process;  // what the appliance does: "stew", "fry"
  std::string Add;      // what the dish gains: "baoshi:20&blood:15"
  // Each an item or a tag of items, also with how many: "meat&[2:10]".
  std::string Material_0, Material_1, Material_2, Material_3, Material_4;
  int Pripority = 0;  // of two that fit, the higher is cooked
  int ChefLevel = 0;  // skill that does it full justice
  int Use = 0;        // 0: not in the game

  static constexpr const char* kPlace = "recipes.tsv";
  static const TableColumns<RecipeConfig>& Columns();
};

}  // namespace seaside
