/*
 * Ties the columns of the translation table to a member for each language.
 */
#include "tables/LanguageConfig.h"

namespace seaside {

const TableColumns<LanguageConfig>& LanguageConfig::Columns() {
  using Column = TableColumn<LanguageConfig>;
  // The polite texts are the two columns marked as optional; the other five are declared in the
  // plain way.
  static const TableColumns<LanguageConfig> columns{
      {"ID", &LanguageConfig::ID},
      {"English", &LanguageConfig::English},
      {"Korean", &LanguageConfig::Korean},
      {"Japanese", &LanguageConfig::Japanese},
      {"TraditionalChinese", &LanguageConfig::TraditionalChinese},
      Column::Optional("PoliteKorean", &LanguageConfig::PoliteKorean),
      Column::Optional("PoliteJapanese", &LanguageConfig::PoliteJapanese)};
  return columns;
}

}  // namespace seaside
