#pragma once
#include "tables/StaticTable.h"

namespace seaside {

// What the loading screen tells. The ids go on from 0 without a gap.
struct TipConfig : StaticTable<TipConfig> {
  int ID = 0;
  std::string Name;

  static constexpr const char* kPlace = "tips.tsv";
  static const TableColumns<TipConfig>& Columns();
};

}  // namespace seaside
