/*
 * Ties the columns of characters.tsv to the members of a trait. CheckManners looks up the traits
 * that manners need here, by ID.
 */
#include "tables/PeopleCharacterConfig.h"

namespace seaside {

const TableColumns<PeopleCharacterConfig>& PeopleCharacterConfig::Columns() {
  static const TableColumns<PeopleCharacterConfig> columns{{"ID", &PeopleCharacterConfig::ID},
                                                           {"Name", &PeopleCharacterConfig::Name},
                                                           {"Desc", &PeopleCharacterConfig::Desc}};
  return columns;
}

}  // namespace seaside
