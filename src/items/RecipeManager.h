#pragma once
#include "core/ArchiveInterface.h"

#include <string>

namespace seaside {

// Cooking and building recipes.
class RecipeManager : public ArchiveInterface {
 public:
  void ReparseRecipeTranslationData() {}
  void ReparseBuildingRecipeData(const std::string&) {}
  Json ArchiveSave() override {
    return Json::MakeObject({{"all_learned_recipe_id_list", Json::MakeArray()}});
  }
  void ArchiveLoad(const Json&) override {}
};

}  // namespace seaside
