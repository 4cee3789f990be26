#pragma once
#include "engine/base/Json.h"
#include "engine/base/Vector.h"

#include <string>
#include <vector>

namespace seaside {

class Fields;
class Object;

// A JSON file below content/data, named without its ending.
struct TextAsset {
  std::string name;
  explicit operator bool() const { return !name.empty(); }
  Json Load() const;  // throws with the file's name when it can't be read
};
Json Write(const TextAsset& asset);
void Read(TextAsset& to, const Json& from, Object*);

struct CardColors {
  Color col_cirlce, col_num, col_line, col_text_inner, col_text_outter, col_column;
  void Describe(Fields& fields);
};

// What the game's content is made of, and the lists, colours and places that several rooms share.
struct GameDataAssetConfigFile {
  TextAsset _dirt_exp_money_config_asset, _building_recipe_config_asset, _town_task_config_asset,
      _fish_tank_config, _style_mirror_dialog_config, _cloth_tag_config, _npc_clothing_preferences,
      _item_interaction_config, _hairstyle_choice_config, _lantern_riddle_config;
  std::vector<TextAsset> _book_assets, _make_item_config_assets, _show_config_list,
      _add_character_dialog_file_list, _add_item_config_jsonfile_list, _add_language_config_jsonfile_list;
  std::vector<std::string> _sustainedResIdList, _startShowPanels, _startInspirationTags;
  std::vector<CardColors> CardColorsList;  // by a card's colour type
  std::vector<Color> people_skin_col_list, peole_hair_col_list;
  Color col_add, col_delete, col_red, col_green;
  Vec3 vehicle_init_pos, vehilce_init_pos_2;

  void Describe(Fields& fields);
};

}  // namespace seaside
