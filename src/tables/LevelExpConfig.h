#pragma once
#include "tables/StaticTable.h"

namespace seaside {

// The experience that each level needs.
struct LevelExpConfig : StaticTable<LevelExpConfig> {
  int Level = 0, NeedExp = 0;
  int TotalExp = 0;  // the sum up to and including this level

  static constexpr auto kKey = &LevelExpConfig::Level;
  static constexpr const char* kPlace = "levels.tsv";
  static const TableColumns<LevelExpConfig>& Columns();
};

}  // namespace seaside
