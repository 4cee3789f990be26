/*
 * Maps the columns "ID" and "content" of the words table to fields.
 */
#include "tables/WordConfig.h"

namespace seaside {

const TableColumns<WordConfig>& WordConfig::Columns() {
  static const TableColumns<WordConfig> columns{{"ID", &WordConfig::ID}, {"content", &WordConfig::content}};
  return columns;
}

}  // namespace seaside
