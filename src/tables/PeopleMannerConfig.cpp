/*
 * Ties the columns of manners.tsv to a reason's members. Value and NeedCharacters are lists, so
 * one cell holds several entries.
 */
#include "tables/PeopleMannerConfig.h"

namespace seaside {

const TableColumns<PeopleMannerConfig>& PeopleMannerConfig::Columns() {
  static const TableColumns<PeopleMannerConfig> columns{
      {"ID", &PeopleMannerConfig::ID},
      {"Content", &PeopleMannerConfig::Content},
      {"Value", &PeopleMannerConfig::Value},
      {"Days", &PeopleMannerConfig::Days},
      {"NeedCharacters", &PeopleMannerConfig::NeedCharacters}};
  return columns;
}

}  // namespace seaside
