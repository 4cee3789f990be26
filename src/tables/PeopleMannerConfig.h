#pragma once
#include "tables/StaticTable.h"

namespace seaside {

// Why a townsperson thinks better or worse of the player.
struct PeopleMannerConfig : StaticTable<PeopleMannerConfig> {
  std::string ID, Content;
  std::vector<int> Value;                   // what it adds; the second number when the reason does not hold
  int Days = 0;                             // how long it lasts once the reason is gone
  std::vector<std::string> NeedCharacters;  // only people of this character care

  static constexpr const char* kPlace = "manners.tsv";
  static const TableColumns<PeopleMannerConfig>& Columns();
};

}  // namespace seaside
