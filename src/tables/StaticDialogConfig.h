#pragma once
#include "tables/StaticTable.h"

namespace seaside {

// Fixed pages of dialogue without a particular speaker: for counters, questions and the story.
struct StaticDialogConfig : StaticTable<StaticDialogConfig> {
  std::string ID, content;
  std::string replycontent;  // the player's answer; usually empty

  static constexpr const char* kPlace = "pages.tsv";
  static const TableColumns<StaticDialogConfig>& Columns();
};

}  // namespace seaside
