/*
 * Turns the rows of the recipe table into recipes with ranges of ingredients, reads building
 * recipes from a JSON asset, and keeps the ids of the dishes learned. The table has to be parsed
 * before anything is learned or loaded, because both steps drop ids that have no parsed recipe.
 * The lookups return pointers into the vectors, so parsing again invalidates them.
 */
#include "items/RecipeManager.h"

#include "core/GText.h"
#include "core/Game.h"
#include "core/GameDataAssetConfigFile.h"
#include "core/save/DataTranslateTool.h"
#include "core/save/LoadEach.h"
#include "engine/base/Lists.h"
#include "player/growth/PeopleSkillDataManager.h"
#include "tables/RecipeConfig.h"
#include "ui/CommonUIUtils.h"

#include <algorithm>

namespace seaside {

namespace {

using Material = RecipeTranslationData::Material;

// A missing part and one that ParseInt rejects both give 0. The index is tested before the part is
// read.
int NumberOrZero(const std::vector<std::string_view>& parts, size_t index) {
  int number = 0;
  return index < parts.size() && ParseInt(Trim(parts[index]), number) ? number : 0;
}

// "egg", or with its least and most: "meat&[2:10]".
Material ReadMaterial(std::string_view text) {
  const std::vector<std::string_view> pieces = Split(text, '&');
  Material material{._id = std::string(Trim(pieces[0]))};
  if (Contains(RecipeManager::_allTagIds, material._id)) material._materialType = Material::TAG_;
  // The length test keeps size() - 2 from wrapping around. For "meat&[2:10]" the brackets are cut
  // off and "2:10" gives 2 and 10; "egg" has no second piece and keeps the default of 1 and 1.
  if (pieces.size() > 1 && pieces[1].size() >= 2) {
    const std::vector<std::string_view> range = Split(pieces[1].substr(1, pieces[1].size() - 2), ':');
    material.number_min = NumberOrZero(range, 0);
    material.number_max = NumberOrZero(range, 1);
  }
  return material;
}

RecipeTranslationData ReadRecipe(const RecipeConfig& row) {
  RecipeTranslationData recipe;
  recipe._id = row.ID;
  recipe._process_id = row.Process;
  // Blank columns are skipped, and a material named in two columns is merged by AddMaterial.
  for (const std::string& text : {row.Material_0, row.Material_1, row.Material_2, row.Material_3})
    if (!Trim(text).empty()) recipe.AddMaterial(ReadMaterial(text));
  for (const std::string_view entry : Split(row.Add, '&')) {
    if (Trim(entry).empty()) continue;
    // "a:3&b" gives a the value 3 and b the value 0.
    const std::vector<std::string_view> parts = Split(Trim(entry), ':');
    recipe._add_property_dict.Set(parts[0], NumberOrZero(parts, 1));
  }
  return recipe;
}

}  // namespace

// A repeat raises both limits by one and ignores its own range: "egg" twice becomes 2 to 2, and
// "meat&[2:10]" followed by "meat" becomes 3 to 11.
void RecipeTranslationData::AddMaterial(Material material) {
  const auto known = std::ranges::find(_material_list, material._id, &Material::_id);
  if (known == _material_list.end()) return _material_list.push_back(std::move(material));
  ++known->number_min;
  ++known->number_max;
}

void RecipeManager::ReparseRecipeTranslationData() {
  _allRecipeTranslationData.clear();
  for (const RecipeConfig& row : RecipeConfig::Rows())
    if (row.Use) _allRecipeTranslationData.push_back(ReadRecipe(row));
  // Higher priority comes first, which decides what is cooked when several recipes fit. The stable
  // sort keeps the table's order among equals.
  std::ranges::stable_sort(
      _allRecipeTranslationData, std::greater(),
      [](const RecipeTranslationData& recipe) { return RecipeConfig::GetData(recipe._id)->Pripority; });
}

void RecipeManager::ReparseBuildingRecipeData(const std::string& asset) {
  _allBuildlingRecipeList.clear();
  const Json text = GameDataAssetConfigFile::LoadTextAsset(asset);
  // A recipe is appended only after all its needs have been read, so an entry that throws halfway
  // leaves nothing in the list.
  LoadEach(text["building_item_recipe"].Items(), "a building of \"" + asset + "\" is left out",
           [this](const Json& entry) {
             BuildingRecipe recipe;
             recipe._building_item_id = entry.At("id").AsText();
             for (const Json& need : entry.At("need_item_list").Items())
               recipe._need_item_list.push_back({need.At("id").AsText(), need.At("number").AsInt()});
             _allBuildlingRecipeList.push_back(std::move(recipe));
           });
}

// Null also for a recipe whose row exists but has no Use.
const RecipeTranslationData* RecipeManager::GetRecipeTranslationData(std::string_view id) const {
  const auto found = std::ranges::find(_allRecipeTranslationData, id, &RecipeTranslationData::_id);
  return found == _allRecipeTranslationData.end() ? nullptr : &*found;
}

const BuildingRecipe* RecipeManager::GetBuildingRecipe(std::string_view buildingItemId) const {
  const auto found =
      std::ranges::find(_allBuildlingRecipeList, buildingItemId, &BuildingRecipe::_building_item_id);
  return found == _allBuildlingRecipeList.end() ? nullptr : &*found;
}

bool RecipeManager::HasLearnedRecipe(std::string_view id) const {
  return Contains(_all_learned_recipe_id_list, id);
}

bool RecipeManager::CheckAndAddNewLearnedRecipe(const std::string& id) {
  // The second test also ensures that the table has a row for this id, so its Name can be read
  // below.
  if (HasLearnedRecipe(id) || !GetRecipeTranslationData(id)) return false;
  CommonUIUtils::AddQuickMsg(GText::GFormat("您学会了新的菜谱<color=yellow>{0}</color>",
                                            {GText::GetLocalizeText(RecipeConfig::GetData(id)->Name)}));
  PlaySound("level_up");
  _all_learned_recipe_id_list.push_back(id);
  return true;
}

Json RecipeManager::ArchiveSave() {
  return Json::MakeObject(
      {{"all_learned_recipe_id_list", DataTranslateTool::StrListToJson(_all_learned_recipe_id_list)}});
}

void RecipeManager::ArchiveLoad(const Json& json) {
  const Json& ids = json["all_learned_recipe_id_list"];
  // A save without the list leaves the learned recipes as they are and skips the grant below.
  if (!ids.IsArray()) return;
  _all_learned_recipe_id_list.clear();
  for (const Json& id : ids.Items())
    if (id.IsText() && GetRecipeTranslationData(id.AsText()))
      _all_learned_recipe_id_list.push_back(id.AsText());
  // Cooking I didn't always teach it.
  const bool isTaught = PeopleSkillDataManager::instance->CheckHasSkill("peng_ren_0");
  // This asks the skill manager, so the player's skills must be in place before the recipes are
  // loaded.
  if (isTaught && !HasLearnedRecipe("huang_men_ji")) _all_learned_recipe_id_list.push_back("huang_men_ji");
}

}  // namespace seaside
