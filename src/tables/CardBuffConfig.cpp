/*
 * Maps the four columns of the card buff table to members. The titles are plain strings, so
 * renaming a member leaves the file's header as it is.
 */
#include "tables/CardBuffConfig.h"

namespace seaside {

const TableColumns<CardBuffConfig>& CardBuffConfig::Columns() {
  static const TableColumns<CardBuffConfig> columns{{"ID", &CardBuffConfig::ID},
                                                    {"BuffName", &CardBuffConfig::BuffName},
                                                    {"BuffDesc", &CardBuffConfig::BuffDesc},
                                                    {"BuffType", &CardBuffConfig::BuffType}};
  return columns;
}

}  // namespace seaside
