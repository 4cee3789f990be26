#include "core/GameDataAssetConfigFile.h"

#include "engine/base/Files.h"
#include "engine/base/Text.h"
#include "engine/scene/Fields.h"

#include <algorithm>

namespace seaside {

void CardColors::Describe(Fields& fields) {
  fields("col_cirlce", col_cirlce);
  fields("col_num", col_num);
  fields("col_line", col_line);
  fields("col_text_inner", col_text_inner);
  fields("col_text_outter", col_text_outter);
  fields("col_column", col_column);
}

Json GameDataAssetConfigFile::LoadTextAsset(const std::string& name) {
  const Files::Path file = Files::Content() / "texts" / (name + ".json");
  std::string text;
  if (!Files::Read(file, text)) throw std::runtime_error(file.string() + ": can't be read");
  try {
    return Json::Parse(text);
  } catch (const std::exception& error) {
    throw std::runtime_error(file.string() + ": " + error.what());
  }
}

void GameDataAssetConfigFile::AddUnlocalizeText(std::string_view text) {
  FindTxtIdx(Trim(text));
  if (find_txt_idx < 0) _unlocalizeTextList.emplace_back(Trim(text));
}

void GameDataAssetConfigFile::FindTxtIdx(std::string_view text) {
  const auto found = std::find(_unlocalizeTextList.begin(), _unlocalizeTextList.end(), text);
  find_txt_idx =
      found == _unlocalizeTextList.end() ? -1 : static_cast<int>(found - _unlocalizeTextList.begin());
}

void GameDataAssetConfigFile::outputToFile() {
  std::sort(_unlocalizeTextList.begin(), _unlocalizeTextList.end());
  std::string lines;
  for (const std::string& text : _unlocalizeTextList) lines += text + "\n";
  Files::Write(Files::Data() / "localize_txt.txt", lines);
}

void GameDataAssetConfigFile::Describe(Fields& fields) {
  fields("_dirt_exp_money_config_asset", _dirt_exp_money_config_asset);
  fields("_building_recipe_config_asset", _building_recipe_config_asset);
  fields("_town_task_config_asset", _town_task_config_asset);
  fields("_fish_tank_config", _fish_tank_config);
  fields("_style_mirror_dialog_config", _style_mirror_dialog_config);
  fields("_cloth_tag_config", _cloth_tag_config);
  fields("_npc_clothing_preferences", _npc_clothing_preferences);
  fields("_item_interaction_config", _item_interaction_config);
  fields("_hairstyle_choice_config", _hairstyle_choice_config);
  fields("_lantern_riddle_config", _lantern_riddle_config);
  fields("_book_assets", _book_assets);
  fields("_make_item_config_assets", _make_item_config_assets);
  fields("_show_config_list", _show_config_list);
  fields("_add_character_dialog_file_list", _add_character_dialog_file_list);
  fields("_add_item_config_jsonfile_list", _add_item_config_jsonfile_list);
  fields("_add_language_config_jsonfile_list", _add_language_config_jsonfile_list);
  fields("_sustainedResIdList", _sustainedResIdList);
  fields("_startShowPanels", _startShowPanels);
  fields("_startInspirationTags", _startInspirationTags);
  fields("_animalNameSecondWord_male", _animalNameSecondWord_male);
  fields("_animalNameThirdWord_male", _animalNameThirdWord_male);
  fields("_animalNameSecondWord_female", _animalNameSecondWord_female);
  fields("_animalNameThirdWord_female", _animalNameThirdWord_female);
  fields("CardColorsList", CardColorsList);
  fields("people_skin_col_list", people_skin_col_list);
  fields("peole_hair_col_list", peole_hair_col_list);
  fields("col_begcell_unUse", col_begcell_unUse);
  fields("col_begcell_use", col_begcell_use);
  fields("col_begcell_select_unUse", col_begcell_select_unUse);
  fields("col_add", col_add);
  fields("col_delete", col_delete);
  fields("col_red", col_red);
  fields("col_green", col_green);
  fields("_prize_config", _prize_config);
  fields("vehicle_init_pos", vehicle_init_pos);
  fields("vehilce_init_pos_2", vehilce_init_pos_2);
}

}  // namespace seaside
