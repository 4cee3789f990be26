#pragma once
#include "tables/StaticTable.h"

namespace seaside {

// Short words and messages of the interface.
struct WordConfig : StaticTable<WordConfig> {
  std::string ID, content;

  static constexpr const char* kPlace = "words.tsv";
  static const TableColumns<WordConfig>& Columns();
};

}  // namespace seaside
