#include "tables/LanguageConfig.h"

namespace seaside {

const TableColumns<LanguageConfig>& LanguageConfig::Columns() {
  static const TableColumns<LanguageConfig> columns{
      {"ID", &LanguageConfig::ID},
      {"English", &LanguageConfig::English},
      {"Korean", &LanguageConfig::Korean},
      {"Japanese", &LanguageConfig::Japanese},
      {"TraditionalChinese", &LanguageConfig::TraditionalChinese}};
  return columns;
}

}  // namespace seaside
