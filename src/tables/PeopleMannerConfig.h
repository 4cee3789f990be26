#pragma once
#include "tables/StaticTable.h"

namespace seaside {

// The reasons for which a townsperson thinks better or worse of the player.
struct PeopleMannerConfig : StaticTable<PeopleMannerConfig> {
  std::string ID, Content;
  std::vector<int> Value;  // the change; the second number is used if the reason doesn't apply
  int Days = 0;            // how long it lasts after the reason has ended
  std::vector<std::string> NeedCharacters;  // only for people with one of these traits

  static constexpr const char* kPlace = "manners.tsv";
  static const TableColumns<PeopleMannerConfig>& Columns();
};

}  // namespace seaside
