#pragma once
#include "tables/StaticTable.h"

namespace seaside {

// How a townsperson looks before the first change of clothes.
struct PeopleLookConfig : StaticTable<PeopleLookConfig> {
  std::string PlayerNameId;
  int SkinIndex = 0, HairCol = 0;  // in the palettes people_skin_col_list and peole_hair_col_list
  float Height = 1, Girth = 1;     // scale of the body; its width is both together
  std::vector<std::string> Clothes;

  static constexpr auto kKey = &PeopleLookConfig::PlayerNameId;
  static constexpr const char* kPlace = "people_looks.tsv";
  static const TableColumns<PeopleLookConfig>& Columns();
};

}  // namespace seaside
