#pragma once
#include "tables/StaticTable.h"

namespace seaside {

// The buffs in the status bar. The picture's name is the id.
struct BuffConfig : StaticTable<BuffConfig> {
  std::string BuffID, TxtName, Desc;
  int BuffLevel = 0;  // for the day's fortunes: 1 to 3 are good, -1 and -2 are bad; 0 for other buffs
  int IsShow = 0;     // the status bar shows it if this isn't 0

  static constexpr auto kKey = &BuffConfig::BuffID;
  static constexpr const char* kPlace = "buffs.tsv";
  static const TableColumns<BuffConfig>& Columns();
};

}  // namespace seaside
