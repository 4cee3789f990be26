#pragma once
#include "tables/StaticTable.h"

namespace seaside {

// What the town calls the player for money or popularity.
struct TitleConfig : StaticTable<TitleConfig> {
  std::string ID, Name, Desc;
  std::string Range;  // "[1500:5000]", the upper end excluded

  // The title of a family, "money" or "popularty", for a value; none for an unknown family.
  static const TitleConfig* For(const std::string& family, int64_t value);

  static constexpr const char* kPlace = "titles.tsv";
  static const TableColumns<TitleConfig>& Columns();
};

}  // namespace seaside
