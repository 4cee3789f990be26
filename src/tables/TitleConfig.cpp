/*
 * Maps the columns of the title table to fields and finds the title for a value.
 */
#include "tables/TitleConfig.h"

namespace seaside {

const TableColumns<TitleConfig>& TitleConfig::Columns() {
  static const TableColumns<TitleConfig> columns{{"ID", &TitleConfig::ID},
                                                 {"Name", &TitleConfig::Name},
                                                 {"Desc", &TitleConfig::Desc},
                                                 {"Range", &TitleConfig::Range}};
  return columns;
}

// Tries "money_0", "money_1" and so on up to the first missing id. A value beyond the last end
// keeps the last title.
const TitleConfig* TitleConfig::For(const std::string& family, int64_t value) {
  const TitleConfig* title = nullptr;
  for (int i = 0; const TitleConfig* next = GetData(family + "_" + std::to_string(i)); ++i) {
    title = next;
    int64_t end = 0;
    const std::string_view range = title->Range;
    // In "[1500:5000]" the colon is at 5 and the size is 11, so the 4 characters from 6 on give
    // 5000.
    if (ParseInt(range.substr(range.find(':') + 1, range.size() - range.find(':') - 2), end) && value < end)
      break;
  }
  return title;
}

}  // namespace seaside
