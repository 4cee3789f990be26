#pragma once
#include "tables/StaticTable.h"

#include <string>

namespace seaside {

// The translations of a Simplified Chinese text, which is the key. An empty one counts as missing.
struct LanguageConfig : StaticTable<LanguageConfig> {
  std::string ID, English, Korean, Japanese, TraditionalChinese;

  static constexpr const char* kPlace = "languages";
  static const TableColumns<LanguageConfig>& Columns();
};

}  // namespace seaside
