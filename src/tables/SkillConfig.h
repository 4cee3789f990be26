#pragma once
#include "tables/StaticTable.h"

namespace seaside {

// What a person gets better at.
struct SkillConfig : StaticTable<SkillConfig> {
  std::string ID, TxtName, Desc;

  static constexpr const char* kPlace = "skills.tsv";
  static const TableColumns<SkillConfig>& Columns();
};

}  // namespace seaside
