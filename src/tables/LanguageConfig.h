#pragma once
#include "tables/StaticTable.h"

#include <string>

namespace seaside {

// The translations of a Simplified Chinese text, which is the key. An empty one counts as missing. The polite
// ones are for lines that many people say, not all of them politely.
struct LanguageConfig : StaticTable<LanguageConfig> {
  std::string ID, English, Korean, Japanese, TraditionalChinese, PoliteKorean, PoliteJapanese;

  static constexpr const char* kPlace = "languages";
  static const TableColumns<LanguageConfig>& Columns();
};

}  // namespace seaside
