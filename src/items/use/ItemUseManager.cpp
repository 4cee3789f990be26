/*
 * Maps item IDs to the functions that carry out their use. Init fills the table from the item
 * rows, the recipes and the content file, and has to run before the lookups find anything.
 * UseItem, IsFood and outside callers all go through GetUseFunc.
 */
#include "items/use/ItemUseManager.h"

#include "engine/base/Lists.h"
#include "engine/base/Log.h"
#include "items/bags/BegItem.h"
#include "items/use/ItemUseFuncGroup.h"
#include "tables/ItemConfig.h"
#include "tables/RecipeConfig.h"

namespace seaside {

// Later rules replace earlier ones: a juice is a food and a dish, but it is drunk.
void ItemUseManager::Init() {
  for (const ItemConfig& row : ItemConfig::Rows())
    if (row.ItemType == BegItemType::FOOD_) _itemFunDict.Set(row.ID, ItemUseFuncGroup::eatSmallUseSprite);
  // A dish that is also a food row changes here from eatSmallUseSprite to eatBig.
  for (const std::string& id : RecipeConfig::GetKeys()) _itemFunDict.Set(id, ItemUseFuncGroup::eatBig);
  const Json& content = ItemUseFuncGroup::Content();
  for (const auto& [routine, ids] : content["routines"].Members())
    for (const Json& id : ids.Items()) _itemFunDict.Set(id.AsText(), ItemUseFuncGroup::Named(routine));
  for (const auto& box : content["random_boxes"].Members())
    _itemFunDict.Set(box.key, ItemUseFuncGroup::use_random_box);
  // Boxes are set last, so they win over a routine given for the same ID.
  for (const auto& box : content["cloth_boxes"].Members())
    _itemFunDict.Set(box.key, ItemUseFuncGroup::use_cloth_box);
}

ItemUseFunc ItemUseManager::GetUseFunc(std::string_view itemId) const {
  const ItemUseFunc* func = _itemFunDict.Find(itemId);
  // An ID that is not in the table and one stored with an unknown routine name both give null.
  return func ? *func : nullptr;
}

bool ItemUseManager::IsFood(std::string_view itemId) const {
  using Group = ItemUseFuncGroup;
  // Food is recognised by its function, so a new eating routine must be added here. Pills and
  // drink_magizine are not in the list and don't count.
  static constexpr ItemUseFunc kMeals[] = {
      Group::eatBig, Group::eatBigUseSprite, Group::eatSmall, Group::eatSmallUseSprite,
      Group::drink,  Group::drinkUseSprite,  Group::cantEat};
  return Contains(kMeals, GetUseFunc(itemId));
}

bool ItemUseManager::UseItem(Ref<PawnController> user, const std::shared_ptr<BegItem>& item) const {
  if (const ItemUseFunc use = GetUseFunc(item->itemId)) return use(user, item);
  Log::Error("dont contains itemid func : " + item->itemId);
  return false;
}

}  // namespace seaside
