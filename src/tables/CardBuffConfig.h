#pragma once
#include "tables/StaticTable.h"

namespace seaside {

// The buffs that cards give in a negotiation.
struct CardBuffConfig : StaticTable<CardBuffConfig> {
  std::string ID, BuffName, BuffDesc;
  int BuffType = 0;  // 0: helpful; anything else: harmful

  static constexpr const char* kPlace = "card_buffs.tsv";
  static const TableColumns<CardBuffConfig>& Columns();
};

}  // namespace seaside
