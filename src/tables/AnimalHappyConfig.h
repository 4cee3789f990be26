#pragma once
#include "tables/StaticTable.h"

namespace seaside {

// What cheers or grieves a kept animal.
struct AnimalHappyConfig : StaticTable<AnimalHappyConfig> {
  std::string ID, Content;
  int Value = 0;

  static constexpr const char* kPlace = "animal_moods.tsv";
  static const TableColumns<AnimalHappyConfig>& Columns();
};

}  // namespace seaside
