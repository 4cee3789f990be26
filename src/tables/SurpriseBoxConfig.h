#pragma once
#include "tables/StaticTable.h"

namespace seaside {

// What a surprise box may hold.
struct SurpriseBoxConfig : StaticTable<SurpriseBoxConfig> {
  std::string ItemID, ItemName;
  int ItemNumber = 0;
  int level = 0;  // 0 is drawn most often, 3 hardly ever

  static constexpr auto kKey = &SurpriseBoxConfig::ItemID;
  static constexpr const char* kPlace = "surprise_box.tsv";
  static const TableColumns<SurpriseBoxConfig>& Columns();
};

}  // namespace seaside
