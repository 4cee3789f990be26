#pragma once
#include "tables/StaticTable.h"

namespace seaside {

// States of a person, as the status bar shows them: the picture is called like the id.
struct BuffConfig : StaticTable<BuffConfig> {
  std::string BuffID, TxtName, Desc;
  int BuffLevel = 0;  // among the moods of a day: 1 to 3 good ones, -1 and -2 bad ones, 0 is none
  int IsShow = 0;     // not 0: the status bar shows it

  static constexpr auto kKey = &BuffConfig::BuffID;
  static constexpr const char* kPlace = "buffs.tsv";
  static const TableColumns<BuffConfig>& Columns();
};

}  // namespace seaside
