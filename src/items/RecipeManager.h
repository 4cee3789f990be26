#pragma once
#include "core/ArchiveInterface.h"
#include "core/DataTranslateTool.h"

#include <algorithm>
#include <string>
#include <string_view>
#include <vector>

namespace seaside {

// Cooking and building recipes.
class RecipeManager : public ArchiveInterface {
 public:
  void ReparseRecipeTranslationData() {}
  void ReparseBuildingRecipeData(const std::string&) {}
  void OnGameStart() { _all_learned_recipe_id_list.clear(); }  // each game learns for itself
  bool HasLearnedRecipe(std::string_view id) const {
    return std::find(_all_learned_recipe_id_list.begin(), _all_learned_recipe_id_list.end(), id) !=
           _all_learned_recipe_id_list.end();
  }
  void CheckAndAddNewLearnedRecipe(const std::string& id) {
    if (!HasLearnedRecipe(id)) _all_learned_recipe_id_list.push_back(id);
  }
  Json ArchiveSave() override {
    return Json::MakeObject(
        {{"all_learned_recipe_id_list", DataTranslateTool::StrListToJson(_all_learned_recipe_id_list)}});
  }
  void ArchiveLoad(const Json& json) override {
    DataTranslateTool::JsonToStrList(_all_learned_recipe_id_list, json.At("all_learned_recipe_id_list"));
  }

 private:
  std::vector<std::string> _all_learned_recipe_id_list;
};

}  // namespace seaside
