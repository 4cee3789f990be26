#pragma once
#include "core/save/ArchiveInterface.h"
#include "engine/base/OrderedMap.h"

#include <array>
#include <string>
#include <string_view>
#include <vector>

namespace seaside {

// How a dish is cooked. Its id is that of the dish.
struct RecipeTranslationData {
  struct Material {
    enum MaterialType { SHICAI_, TAG_ };  // the id is that of an item, or a tag of items
    MaterialType _materialType = SHICAI_;
    std::string _id;
    int number_min = 1, number_max = 1;  // what it needs, and the most that it takes
  };

  std::string _id, _process_id;
  std::vector<Material> _material_list;
  OrderedMap<std::string, int> _add_property_dict;  // what the dish has beyond its ingredients

  void AddMaterial(Material material);  // the same one again: one more of it
};

// What it takes to put up a building.
struct BuildingRecipe {
  struct NeedItem {
    std::string _item_id;
    int _need_number = 0;
  };
  std::string _building_item_id;
  std::vector<NeedItem> _need_item_list;
};

// Cooking and building recipes, and which dishes the player knows.
class RecipeManager : public ArchiveInterface {
 public:
  // An ingredient of such a name is any item with that tag.
  static constexpr std::array<std::string_view, 21> _allTagIds = {
      "rice",  "cooked_rice", "flour", "water",   "sugar", "vinegar",    "salt",
      "sauce", "beef",        "pork",  "chicken", "egg",   "vegetables", "fruit",
      "meat",  "tiao_liao",   "fish",  "seafood", "seed",  "weed",       "stool"};

  void ReparseRecipeTranslationData();
  void ReparseBuildingRecipeData(const std::string& asset);
  void OnGameStart() { _all_learned_recipe_id_list.clear(); }  // each game learns for itself

  // Of two that fit, the earlier one is cooked.
  const std::vector<RecipeTranslationData>& AllRecipes() const { return _allRecipeTranslationData; }
  const RecipeTranslationData* GetRecipeTranslationData(std::string_view id) const;
  const BuildingRecipe* GetBuildingRecipe(std::string_view buildingItemId) const;

  bool HasLearnedRecipe(std::string_view id) const;
  bool CheckAndAddNewLearnedRecipe(const std::string& id);  // true: it was new, and the player is told

  Json ArchiveSave() override;
  void ArchiveLoad(const Json& json) override;

 private:
  std::vector<RecipeTranslationData> _allRecipeTranslationData;
  std::vector<std::string> _all_learned_recipe_id_list;
  std::vector<BuildingRecipe> _allBuildlingRecipeList;
};

}  // namespace seaside
