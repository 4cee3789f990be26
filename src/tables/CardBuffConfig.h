#pragma once
#include "tables/StaticTable.h"

namespace seaside {

// States that cards put on the two sides of a negotiation.
struct CardBuffConfig : StaticTable<CardBuffConfig> {
  std::string ID, BuffName, BuffDesc;
  int BuffType = 0;  // 0 does good, anything else harm

  static constexpr const char* kPlace = "card_buffs.tsv";
  static const TableColumns<CardBuffConfig>& Columns();
};

}  // namespace seaside
