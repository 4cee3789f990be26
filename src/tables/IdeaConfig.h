#pragma once
#include "tables/StaticTable.h"

namespace seaside {

// The marks of the inspiration board. What they do is told in Desc and done by the board.
struct IdeaConfig : StaticTable<IdeaConfig> {
  std::string ID, Name, Desc, TexturePath;
  int CanBeExtract = 0;  // 1: may be offered at a new level
  std::string add;       // how else to get it

  static constexpr const char* kPlace = "ideas.tsv";
  static const TableColumns<IdeaConfig>& Columns();
};

}  // namespace seaside
