#pragma once
#include "engine/base/Json.h"
#include "engine/base/Vector.h"

#include <string>
#include <string_view>
#include <vector>

namespace seaside {

class Fields;

// The six colours of a kind of cards.
struct CardColors {
  Color col_cirlce, col_num, col_line, col_text_inner, col_text_outter, col_column;
  void Describe(Fields& fields);
};

// The list of the game's content files, and the lists, colours and positions that several parts of the game
// share. A text with JSON in it is named like its file: "books" is content/texts/books.json.
struct GameDataAssetConfigFile {
  std::string _dirt_exp_money_config_asset, _building_recipe_config_asset, _town_task_config_asset,
      _fish_tank_config, _style_mirror_dialog_config, _cloth_tag_config, _npc_clothing_preferences,
      _item_interaction_config, _hairstyle_choice_config, _lantern_riddle_config;
  std::vector<std::string> _book_assets, _make_item_config_assets, _show_config_list,
      _add_character_dialog_file_list, _add_item_config_jsonfile_list, _add_language_config_jsonfile_list;
  std::vector<std::string> _sustainedResIdList, _startShowPanels, _startInspirationTags;
  std::vector<std::string> _animalNameSecondWord_male, _animalNameThirdWord_male,
      _animalNameSecondWord_female, _animalNameThirdWord_female;
  std::vector<CardColors> CardColorsList;  // the index is the card's colour type
  std::vector<Color> people_skin_col_list, peole_hair_col_list;
  Color col_add, col_delete, col_red, col_green;
  Color col_begcell_unUse, col_begcell_use, col_begcell_select_unUse;  // the background of a bag's cell
  Vec3 vehicle_init_pos, vehilce_init_pos_2;  // where a bought vehicle appears, and one that was won
  Json _prize_config;                         // the fields of the prize wheel

  // Throws an error with the file's name if the file can't be read.
  static Json LoadTextAsset(const std::string& name);

  // For translators: lists the texts that have no translation yet.
  std::vector<std::string> _unlocalizeTextList;
  int find_txt_idx = 0;
  void AddUnlocalizeText(std::string_view text);
  void FindTxtIdx(std::string_view text);
  void outputToFile();

  void Describe(Fields& fields);
};

}  // namespace seaside
