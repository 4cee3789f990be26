/*
 * Cooks the content of one bag into a dish in another. `Init` makes both bags and sets what the
 * first accepts, `UpdateDict` counts the content by item id and by tag, and `generateOneOutput`
 * matches the recipes against those counts. The counts don't follow the bag by themselves, so
 * `UpdateDict` has to run after the content changes and before the dish is made. Apart from feed,
 * a dish gets its stars and values from `Season`.
 */
#include "items/CookContainer.h"

#include "core/GameDataManager.h"
#include "core/TotalGameManager.h"
#include "core/save/DataTranslateTool.h"
#include "engine/base/Numbers.h"
#include "engine/scene/Fields.h"
#include "items/RecipeManager.h"
#include "items/bags/TBeg.h"
#include "player/growth/PeopleSkillDataManager.h"
#include "tables/ItemConfig.h"
#include "tables/RecipeConfig.h"

#include <algorithm>
#include <cmath>

namespace seaside {

namespace {

constexpr int kOutputPlaces = 100;
constexpr int kMostSeasoningStars = 5, kStarsForAStep = 10;
constexpr float kGainOfAStar = 0.3f;

// Tries the skills from `peng_ren_2` down to `peng_ren_0` and returns the number of the first one
// held plus 1, or 0 without any.
int CookingSkill() {
  int level = 3;
  while (level > 0 && !PeopleSkillDataManager::instance->CheckHasSkill(Format("peng_ren_{0}", {level - 1})))
    --level;
  return level;
}

}  // namespace

bool CookContainer::IsFeedStuff(const Item& item) {
  return item->CheckHasAnyTag({"fruit", "vegetables", "meat", "fish", "seafood", "stool", "weed", "seed"});
}

void CookContainer::Init(const std::string& cookProcess) {
  _containerBeg = std::make_shared<TBeg>(nullptr, "cook_container", _begSize);
  _outputBeg = std::make_shared<TBeg>(nullptr, "cook_output", kOutputPlaces);
  _cook_process = cookProcess;
  _containerBeg->_ruleFunc = cookProcess == "feed" ? IsFeedStuff : +[](const Item& item) {
    return item->Config().ItemType == BegItemType::FOOD_ || item->CheckHasTag("tiao_liao");
  };
}

void CookContainer::UpdateDict() {
  _shicai_item_dict.Clear();
  _tag_item_dict.Clear();
  for (const Item& item : _containerBeg->GetAllBegItems()) {
    _shicai_item_dict[item->itemId] += item->number;
    // A unit with two of these tags counts under both, besides its id, so it can serve several
    // materials of one recipe.
    for (const std::string_view tag : RecipeManager::_allTagIds)
      if (item->CheckHasTag(tag)) _tag_item_dict[tag] += item->number;
  }
}

// Just the minimum is compared, so surplus or unrelated ingredients don't prevent a match. A
// material without a count stands at 0.
bool CookContainer::Fits(const RecipeTranslationData& recipe) const {
  using Material = RecipeTranslationData::Material;
  return recipe._process_id == _cook_process &&
         std::ranges::all_of(recipe._material_list, [this](const Material& material) {
           const int* count = (material._materialType == Material::TAG_ ? _tag_item_dict : _shicai_item_dict)
                                  .Find(material._id);
           return (count ? *count : 0) >= material.number_min;
         });
}

bool CookContainer::generateOneOutput() {
  const auto& recipes = TotalGameManager::instance->GameDataMgr().RecipeMgr().AllRecipes();
  const auto recipe = std::ranges::find_if(recipes, [this](const auto& each) { return Fits(each); });
  if (recipe == recipes.end()) return false;
  // Kept in a list of its own, since the bag is emptied before `Season` reads the ingredients. All
  // of them are used up, even those the recipe doesn't name.
  const std::vector<Item> ingredients = _containerBeg->GetAllBegItems();
  for (const Item& item : ingredients) _containerBeg->RemoveItem(item);
  UpdateDict();
  const auto dish = std::make_shared<BegItem>(recipe->_id);
  if (_cook_process != "feed") Season(*dish, *recipe, ingredients);
  _outputBeg->AddItem(dish);
  return true;
}

// Good ingredients and a good cook raise the dish's stars, and the stars raise its values.
void CookContainer::Season(BegItem& dish, const RecipeTranslationData& recipe,
                           const std::vector<Item>& ingredients) {
  int64_t stars = 0, seasoningStars = 0;
  int processed = 0;
  // Drops what the new item brought along; its values come from the ingredients, per unit, and
  // once from the recipe.
  dish._add_property.Clear();
  for (const Item& item : ingredients) {
    (item->CheckHasTag("tiao_liao") ? seasoningStars : stars) += int64_t{item->number} * item->_starLevel;
    for (const auto& [key, value] : item->_add_property)
      dish._add_property[key] += value * static_cast<float>(item->number);
    processed = std::max(processed, item->_add_intval);
  }
  for (const auto& [key, amount] : recipe._add_property_dict)
    dish._add_property[key] += static_cast<float>(amount);

  const int chefLevel = std::max(RecipeConfig::GetData(recipe._id)->ChefLevel, 1);
  const float skill = std::min(static_cast<float>(CookingSkill()) / static_cast<float>(chefLevel), 2.f);
  // Stars of 12 and seasoning of 9 give (12 + 5) / 10 = 1.
  const auto quality = std::clamp<int64_t>(
      (stars + std::min<int64_t>(seasoningStars, kMostSeasoningStars)) / kStarsForAStep, 0, 2);
  // Skill 2 against chef level 3 with quality 1 gives 0.67 + 1, rounded up to 2 stars. The gain is
  // then 1.3, and a value of 25 becomes 32.
  dish._starLevel = std::clamp(Truncate(std::ceil(skill + static_cast<float>(quality))), 1, 3);
  const float gain = 1 + kGainOfAStar * static_cast<float>(dish._starLevel - 1);
  for (auto& [key, value] : dish._add_property) value = static_cast<float>(Truncate(value * gain));
  // One more than the highest among the ingredients: 0 and 2 give 3.
  dish._add_intval = Truncate(processed + 1.0);
}

Json CookContainer::ArchiveSave() {
  return Json::MakeObject({{"container_beg", _containerBeg->ToJson()},
                           {"output_beg", _outputBeg->ToJson()},
                           {"cook_process", _cook_process},
                           {"beg_size", _begSize},
                           {"shicai_item_dict", DataTranslateTool::StrIntDictToJson(_shicai_item_dict)},
                           {"tag_item_dict", DataTranslateTool::StrIntDictToJson(_tag_item_dict)}});
}

// The bags are filled here, not made, so `Init` must come first. The counts are restored too, so a
// cooking that was saved can end without a new `UpdateDict`.
void CookContainer::ArchiveLoad(const Json& json) {
  _containerBeg->FromJsonData(json["container_beg"]);
  _outputBeg->FromJsonData(json["output_beg"]);
  _cook_process = json.Get("cook_process", _cook_process.c_str());
  DataTranslateTool::JsonToStrInt(_shicai_item_dict, json["shicai_item_dict"]);
  DataTranslateTool::JsonToStrInt(_tag_item_dict, json["tag_item_dict"]);
}

void CookContainer::Describe(Fields& fields) { FIELDS(_begSize); }

}  // namespace seaside
