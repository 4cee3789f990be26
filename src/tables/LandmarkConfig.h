#pragma once
#include "tables/StaticTable.h"

namespace seaside {

// The places on the phone's map.
struct LandmarkConfig : StaticTable<LandmarkConfig> {
  std::string ID, Name, Desc, Type;

  static constexpr const char* kPlace = "landmarks.tsv";
  static const TableColumns<LandmarkConfig>& Columns();
};

}  // namespace seaside
