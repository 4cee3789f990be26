#pragma once
#include "tables/StaticTable.h"

namespace seaside {

// The messages about small events in the game.
struct EventConfig : StaticTable<EventConfig> {
  std::string ID, Title, Desc;

  static constexpr const char* kPlace = "events.tsv";
  static const TableColumns<EventConfig>& Columns();
};

}  // namespace seaside
