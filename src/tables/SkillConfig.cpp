/*
 * Ties the columns of skills.tsv to three texts, with ID as the key.
 */
#include "tables/SkillConfig.h"

namespace seaside {

const TableColumns<SkillConfig>& SkillConfig::Columns() {
  static const TableColumns<SkillConfig> columns{
      {"ID", &SkillConfig::ID}, {"TxtName", &SkillConfig::TxtName}, {"Desc", &SkillConfig::Desc}};
  return columns;
}

}  // namespace seaside
