/*
 * Ties the columns of people_looks.tsv to members of four kinds: text, whole numbers, fractions
 * and a list of texts.
 */
#include "tables/PeopleLookConfig.h"

namespace seaside {

const TableColumns<PeopleLookConfig>& PeopleLookConfig::Columns() {
  // PlayerNameId is the key, through kKey, so a townsperson can have one row here.
  static const TableColumns<PeopleLookConfig> columns{{"PlayerNameId", &PeopleLookConfig::PlayerNameId},
                                                      {"SkinIndex", &PeopleLookConfig::SkinIndex},
                                                      {"HairCol", &PeopleLookConfig::HairCol},
                                                      {"Height", &PeopleLookConfig::Height},
                                                      {"Girth", &PeopleLookConfig::Girth},
                                                      {"Clothes", &PeopleLookConfig::Clothes}};
  return columns;
}

}  // namespace seaside
