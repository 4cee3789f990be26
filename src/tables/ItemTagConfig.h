#pragma once
#include "tables/StaticTable.h"

namespace seaside {

// The marks that an item stack can carry, and which of them drive each other out.
struct ItemTagConfig : StaticTable<ItemTagConfig> {
  std::string ID, textName;
  std::vector<std::string> exclude_tags;
  int is_show = 0;  // above 0: an item's tooltip names it

  static constexpr const char* kPlace = "item_tags.tsv";
  static const TableColumns<ItemTagConfig>& Columns();
};

}  // namespace seaside
