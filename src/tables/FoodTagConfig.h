#pragma once
#include "tables/StaticTable.h"

namespace seaside {

// The tags of food. The lists are separated by "&".
struct FoodTagConfig : StaticTable<FoodTagConfig> {
  std::string ID, textName, exclude_tags, tagCatgory;

  static constexpr const char* kPlace = "food_tags.tsv";
  static const TableColumns<FoodTagConfig>& Columns();
};

}  // namespace seaside
