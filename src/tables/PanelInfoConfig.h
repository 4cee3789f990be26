#pragma once
#include "tables/StaticTable.h"

#include <string>

namespace seaside {

// The panels of the game and their templates. A panel with a higher order is drawn above the others.
struct PanelInfoConfig : StaticTable<PanelInfoConfig> {
  std::string ID, ResID;
  int SortingOrder = 0;

  static constexpr const char* kPlace = "panels.tsv";
  static const TableColumns<PanelInfoConfig>& Columns();
};

}  // namespace seaside
