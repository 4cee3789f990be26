#pragma once
#include "tables/StaticTable.h"

namespace seaside {

// The tips on the loading screen. The ids are numbers from 0 without gaps.
struct TipConfig : StaticTable<TipConfig> {
  int ID = 0;
  std::string Name;

  static constexpr const char* kPlace = "tips.tsv";
  static const TableColumns<TipConfig>& Columns();
};

}  // namespace seaside
