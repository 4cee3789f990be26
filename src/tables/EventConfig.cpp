/*
 * Connects the three text columns of the event messages to their members, in a list built once.
 */
#include "tables/EventConfig.h"

namespace seaside {

const TableColumns<EventConfig>& EventConfig::Columns() {
  static const TableColumns<EventConfig> columns{
      {"ID", &EventConfig::ID}, {"Title", &EventConfig::Title}, {"Desc", &EventConfig::Desc}};
  return columns;
}

}  // namespace seaside
