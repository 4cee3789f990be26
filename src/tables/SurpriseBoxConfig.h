#pragma once
#include "tables/StaticTable.h"

namespace seaside {

// The possible contents of a surprise box.
struct SurpriseBoxConfig : StaticTable<SurpriseBoxConfig> {
  std::string ItemID, ItemName;
  int ItemNumber = 0;
  int level = 0;  // 0 is the most frequent, 3 the rarest

  static constexpr auto kKey = &SurpriseBoxConfig::ItemID;
  static constexpr const char* kPlace = "surprise_box.tsv";
  static const TableColumns<SurpriseBoxConfig>& Columns();
};

}  // namespace seaside
