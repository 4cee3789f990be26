#pragma once
#include "tables/StaticTable.h"

namespace seaside {

// The tags of the inspiration board. Desc describes their effects; InspirationTagManager has them.
struct IdeaConfig : StaticTable<IdeaConfig> {
  std::string ID, Name, Desc, TexturePath;
  int CanBeExtract = 0;  // 1: can be offered at a new level
  std::string add;       // other ways to get it

  static constexpr const char* kPlace = "ideas.tsv";
  static const TableColumns<IdeaConfig>& Columns();
};

}  // namespace seaside
