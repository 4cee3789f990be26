/*
 * Ties the columns of properties.tsv to three texts. CheckPictures reports a row whose texturePath
 * isn't in the picture catalogue.
 */
#include "tables/PropertyConfig.h"

namespace seaside {

const TableColumns<PropertyConfig>& PropertyConfig::Columns() {
  static const TableColumns<PropertyConfig> columns{{"ID", &PropertyConfig::ID},
                                                    {"texturePath", &PropertyConfig::texturePath},
                                                    {"ColorTxt", &PropertyConfig::ColorTxt}};
  return columns;
}

}  // namespace seaside
