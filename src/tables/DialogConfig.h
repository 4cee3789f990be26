#pragma once
#include "tables/StaticTable.h"

namespace seaside {

// Lines that any townsperson can say in a situation. The conditions are about the speaker, the hour, the
// weather and the friendship.
struct DialogConfig : StaticTable<DialogConfig> {
  int ID = 0;
  std::string Scenes;  // the situations, separated by "&"
  std::string DialogContent;
  std::vector<std::string> NeedTags;  // all must be true; "!young" is the opposite of "young"
  std::string Trigger;                // the speaker's expression

  static constexpr const char* kPlace = "lines.tsv";
  static const TableColumns<DialogConfig>& Columns();
};

}  // namespace seaside
