#pragma once
#include "tables/StaticTable.h"

namespace seaside {

// A fixed page of dialogue that belongs to nobody in particular: counters, questions, the story.
struct StaticDialogConfig : StaticTable<StaticDialogConfig> {
  std::string ID, content;
  std::string replycontent;  // the player's answer; mostly none

  static constexpr const char* kPlace = "pages.tsv";
  static const TableColumns<StaticDialogConfig>& Columns();
};

}  // namespace seaside
