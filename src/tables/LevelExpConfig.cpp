/*
 * Ties the columns of levels.tsv to three integers. Rows are found by Level, which kKey names in
 * place of an ID.
 */
#include "tables/LevelExpConfig.h"

namespace seaside {

const TableColumns<LevelExpConfig>& LevelExpConfig::Columns() {
  static const TableColumns<LevelExpConfig> columns{{"Level", &LevelExpConfig::Level},
                                                    {"NeedExp", &LevelExpConfig::NeedExp},
                                                    {"TotalExp", &LevelExpConfig::TotalExp}};
  return columns;
}

}  // namespace seaside
