/*
 * Loads JSON texts by name, describes the config's fields, and collects texts without a
 * translation for export. AddUnlocalizeText asks FindTxtIdx whether a text is listed already, and
 * the answer is passed in find_txt_idx, not returned. outputToFile then writes the collected list.
 */
#include "core/GameDataAssetConfigFile.h"

#include "engine/base/Files.h"
#include "engine/base/Text.h"
#include "engine/scene/Fields.h"

#include <algorithm>

namespace seaside {

void CardColors::Describe(Fields& fields) {
  FIELDS(col_cirlce, col_num, col_line, col_text_inner, col_text_outter, col_column);
}

Json GameDataAssetConfigFile::LoadTextAsset(const std::string& name) {
  const Files::Path file = Files::Content() / "texts" / (name + ".json");
  std::string text;
  if (!Files::Read(file, text)) throw std::runtime_error(file.string() + ": can't be read");
  try {
    return Json::Parse(text);
  } catch (const std::exception& error) {
    // Adds the path, because the parser's message alone wouldn't say which file is broken.
    throw std::runtime_error(file.string() + ": " + error.what());
  }
}

void GameDataAssetConfigFile::AddUnlocalizeText(std::string_view text) {
  // Trimmed for the search as for the list, so that texts that differ just in their outer spaces
  // are one entry.
  FindTxtIdx(Trim(text));
  if (find_txt_idx < 0) _unlocalizeTextList.emplace_back(Trim(text));
}

void GameDataAssetConfigFile::FindTxtIdx(std::string_view text) {
  const auto found = std::find(_unlocalizeTextList.begin(), _unlocalizeTextList.end(), text);
  // The position in the list, or -1 if the text isn't there.
  find_txt_idx =
      found == _unlocalizeTextList.end() ? -1 : static_cast<int>(found - _unlocalizeTextList.begin());
}

void GameDataAssetConfigFile::outputToFile() {
  // Sorts the list itself, so a position found earlier may no longer fit.
  std::sort(_unlocalizeTextList.begin(), _unlocalizeTextList.end());
  std::string lines;
  for (const std::string& text : _unlocalizeTextList) lines += text + "\n";
  Files::Write(Files::Data() / "localize_txt.txt", lines);
}

void GameDataAssetConfigFile::Describe(Fields& fields) {
  FIELDS(_dirt_exp_money_config_asset, _building_recipe_config_asset, _town_task_config_asset,
         _fish_tank_config, _style_mirror_dialog_config, _cloth_tag_config, _npc_clothing_preferences,
         _item_interaction_config, _hairstyle_choice_config, _lantern_riddle_config, _book_assets,
         _make_item_config_assets, _show_config_list, _add_character_dialog_file_list,
         _add_item_config_jsonfile_list, _add_language_config_jsonfile_list, _sustainedResIdList,
         _startShowPanels, _startInspirationTags, _animalNameSecondWord_male, _animalNameThirdWord_male,
         _animalNameSecondWord_female, _animalNameThirdWord_female, CardColorsList, people_skin_col_list,
         peole_hair_col_list, col_begcell_unUse, col_begcell_use, col_begcell_select_unUse, col_add,
         col_delete, col_red, col_green, _prize_config, vehicle_init_pos, vehilce_init_pos_2);
}

}  // namespace seaside
