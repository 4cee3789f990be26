#pragma once
#include "tables/StaticTable.h"

namespace seaside {

// The pictures that float up when a character's energy, mood or other values change.
struct PropertyConfig : StaticTable<PropertyConfig> {
  std::string ID, texturePath, ColorTxt;

  static constexpr const char* kPlace = "properties.tsv";
  static const TableColumns<PropertyConfig>& Columns();
};

}  // namespace seaside
