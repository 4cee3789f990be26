#pragma once
#include "tables/StaticTable.h"

namespace seaside {

// What any townsperson may say in a situation, on conditions of the speaker, the hour, the weather and the
// friendship.
struct DialogConfig : StaticTable<DialogConfig> {
  int ID = 0;
  std::string Scenes;  // situations, joined by "&"
  std::string DialogContent;
  std::vector<std::string> NeedTags;  // all must hold; "!young" is the opposite of "young"
  std::string Trigger;                // the face the speaker makes

  static constexpr const char* kPlace = "lines.tsv";
  static const TableColumns<DialogConfig>& Columns();
};

}  // namespace seaside
