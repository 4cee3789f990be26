#pragma once
#include "tables/StaticTable.h"

namespace seaside {

// The character traits of townspeople.
struct PeopleCharacterConfig : StaticTable<PeopleCharacterConfig> {
  std::string ID, Name, Desc;

  static constexpr const char* kPlace = "characters.tsv";
  static const TableColumns<PeopleCharacterConfig>& Columns();
};

}  // namespace seaside
