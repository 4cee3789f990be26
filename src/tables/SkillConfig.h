#pragma once
#include "tables/StaticTable.h"

namespace seaside {

// The skills in which characters improve.
struct SkillConfig : StaticTable<SkillConfig> {
  std::string ID, TxtName, Desc;

  static constexpr const char* kPlace = "skills.tsv";
  static const TableColumns<SkillConfig>& Columns();
};

}  // namespace seaside
