#pragma once
#include "tables/StaticTable.h"

namespace seaside {

// The titles that the player gets for money or popularity.
struct TitleConfig : StaticTable<TitleConfig> {
  std::string ID, Name, Desc;
  std::string Range;  // for example "[1500:5000]"; the upper end is excluded

  // Returns the title of a family ("money" or "popularty") for a value, or none if the family is unknown.
  static const TitleConfig* For(const std::string& family, int64_t value);

  static constexpr const char* kPlace = "titles.tsv";
  static const TableColumns<TitleConfig>& Columns();
};

}  // namespace seaside
