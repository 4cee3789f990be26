#pragma once
#include "tables/StaticTable.h"

namespace seaside {

// The tags of item stacks, and which of them replace each other.
struct ItemTagConfig : StaticTable<ItemTagConfig> {
  std::string ID, textName;
  std::vector<std::string> exclude_tags;
  int is_show = 0;  // if above 0, the item's tooltip shows it

  static constexpr const char* kPlace = "item_tags.tsv";
  static const TableColumns<ItemTagConfig>& Columns();
};

}  // namespace seaside
