#pragma once
#include "tables/StaticTable.h"

namespace seaside {

// The cards of the negotiations. CardFuncGroup has their effects; these texts only describe them.
struct CardConfig : StaticTable<CardConfig> {
  std::string ID, CardName;
  std::string CardDesc1, CardDesc2, CardDesc3;  // for each star level
  // The values for star levels 1 to 3; items 4 to 6 can have a second kind of value.
  std::vector<int> ValList;
  int CardConsume = 0;       // the energy that it costs
  int CardColType = 0;       // 0 red, 1 blue, 2 purple, 3 green
  int NeedUnlockVal = 0;     // the negotiation points for learning it
  std::string ReleventBuff;  // the buff that it gives
  int MaxLevel = 0;          // stars

  static constexpr const char* kPlace = "cards.tsv";
  static const TableColumns<CardConfig>& Columns();
};

}  // namespace seaside
