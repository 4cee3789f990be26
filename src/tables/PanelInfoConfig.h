#pragma once
#include "tables/StaticTable.h"

#include <string>

namespace seaside {

// The panels of the game, each with the template it is made from. Of two open ones the higher order lies on
// top.
struct PanelInfoConfig : StaticTable<PanelInfoConfig> {
  std::string ID, ResID;
  int SortingOrder = 0;

  static constexpr const char* kPlace = "panels.tsv";
  static const TableColumns<PanelInfoConfig>& Columns();
};

}  // namespace seaside
