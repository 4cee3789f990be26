#pragma once
#include "tables/StaticTable.h"

namespace seaside {

// The looks of each townsperson at the start of a game.
struct PeopleLookConfig : StaticTable<PeopleLookConfig> {
  std::string PlayerNameId;
  int SkinIndex = 0, HairCol = 0;  // indices of people_skin_col_list and peole_hair_col_list
  float Height = 1, Girth = 1;     // the scale of the body; its width is scaled by both
  std::vector<std::string> Clothes;

  static constexpr auto kKey = &PeopleLookConfig::PlayerNameId;
  static constexpr const char* kPlace = "people_looks.tsv";
  static const TableColumns<PeopleLookConfig>& Columns();
};

}  // namespace seaside
