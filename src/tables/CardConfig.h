#pragma once
#include "tables/StaticTable.h"

namespace seaside {

// The cards of a negotiation. What they do is code of the same id; the texts only tell it.
struct CardConfig : StaticTable<CardConfig> {
  std::string ID, CardName;
  std::string CardDesc1, CardDesc2, CardDesc3;  // by star level
  std::vector<int> ValList;  // for star levels 1 to 3; a second kind of number follows as 4 to 6
  int CardConsume = 0;       // energy of a turn
  int CardColType = 0;       // 0 red, 1 blue, 2 purple, 3 green
  int NeedUnlockVal = 0;     // negotiation points to learn it
  std::string ReleventBuff;  // the state it puts on somebody
  int MaxLevel = 0;          // stars

  static constexpr const char* kPlace = "cards.tsv";
  static const TableColumns<CardConfig>& Columns();
};

}  // namespace seaside
