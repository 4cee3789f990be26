#pragma once
#include "core/save/ArchiveInterface.h"
#include "engine/base/OrderedMap.h"

#include <array>
#include <string>
#include <string_view>
#include <vector>

namespace seaside {

// How a dish is cooked. The id is the dish's.
struct RecipeTranslationData {
  struct Material {
    enum MaterialType { SHICAI_, TAG_ };  // the id names an item or a tag
    MaterialType _materialType = SHICAI_;
    std::string _id;
    int number_min = 1, number_max = 1;  // the smallest and the largest number that the recipe accepts
  };

  std::string _id, _process_id;
  std::vector<Material> _material_list;
  OrderedMap<std::string, int> _add_property_dict;  // added to the effects of the ingredients

  void AddMaterial(Material material);  // adding the same material again raises its number
};

// The materials for a building.
struct BuildingRecipe {
  struct NeedItem {
    std::string _item_id;
    int _need_number = 0;
  };
  std::string _building_item_id;
  std::vector<NeedItem> _need_item_list;
};

// The recipes for cooking and building, and the dishes that the player has learned.
class RecipeManager : public ArchiveInterface {
 public:
  // An ingredient with this name stands for any item with that tag.
  static constexpr std::array<std::string_view, 21> _allTagIds = {
      "rice",  "cooked_rice", "flour", "water",   "sugar", "vinegar",    "salt",
      "sauce", "beef",        "pork",  "chicken", "egg",   "vegetables", "fruit",
      "meat",  "tiao_liao",   "fish",  "seafood", "seed",  "weed",       "stool"};

  void ReparseRecipeTranslationData();
  void ReparseBuildingRecipeData(const std::string& asset);
  // Clears what the last game's player had learned.
  void OnGameStart() { _all_learned_recipe_id_list.clear(); }

  // If several fit, the first one is cooked.
  const std::vector<RecipeTranslationData>& AllRecipes() const { return _allRecipeTranslationData; }
  const RecipeTranslationData* GetRecipeTranslationData(std::string_view id) const;
  const BuildingRecipe* GetBuildingRecipe(std::string_view buildingItemId) const;

  bool HasLearnedRecipe(std::string_view id) const;
  // Returns true, and tells the player, if the recipe is new.
  bool CheckAndAddNewLearnedRecipe(const std::string& id);

  Json ArchiveSave() override;
  void ArchiveLoad(const Json& json) override;

 private:
  std::vector<RecipeTranslationData> _allRecipeTranslationData;
  std::vector<std::string> _all_learned_recipe_id_list;
  std::vector<BuildingRecipe> _allBuildlingRecipeList;
};

}  // namespace seaside
