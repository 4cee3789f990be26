// What `--check-content` asks of uses, books and plans.
#include "characters/state/PlayerState.h"
#include "core/GameDataAssetConfigFile.h"
#include "engine/assets/Templates.h"
#include "engine/base/Log.h"
#include "engine/driver/ContentCheck.h"
#include "items/ItemMakeConfigManager.h"
#include "items/bags/BegItem.h"
#include "items/use/BookDataManager.h"
#include "items/use/BookReadFinishFuncGroup.h"
#include "items/use/ItemUseFuncGroup.h"
#include "tables/CardConfig.h"
#include "tables/ItemConfig.h"
#include "tables/PeopleLookConfig.h"
#include "tables/RecipeConfig.h"
#include "ui/CommonUIUtils.h"

namespace seaside {

namespace {

// Logs and carries on, so one run can report several missing names.
void Need(bool holds, const std::string& who, const std::string& what) {
  if (!holds) Log::Error(who + " names \"" + what + "\", which is not there");
}
void NeedItem(const std::string& who, const std::string& id) { Need(ItemConfig::GetData(id), who, id); }

// The item ids sit in different places: a routine and a cloth box list them in an array, but a
// random box has them as the keys of its lots.
void CheckUses() {
  const Json& uses = ItemUseFuncGroup::Content();
  for (const auto& [name, ids] : uses["routines"].Members()) {
    const std::string routine(name);
    Need(ItemUseFuncGroup::Named(routine), "item_uses", routine);
    for (const Json& id : ids.Items()) NeedItem(routine, id.AsText());
  }
  for (const auto& [box, content] : uses["random_boxes"].Members())
    for (const auto& lot : content["lots"].Members()) NeedItem(std::string(box), std::string(lot.key));
  for (const auto& [box, pieces] : uses["cloth_boxes"].Members())
    for (const Json& piece : pieces.Items()) NeedItem(std::string(box), piece.AsText());
}

void CheckThatFoodFeeds() {
  ItemUseManager uses;
  uses.Init();
  for (const ItemConfig& row : ItemConfig::Rows()) {
    if (row.ItemType != BegItemType::FOOD_) continue;
    // Food that IsFood denies or whose function is cantEat is passed over, because it is no
    // contradiction if that feeds nobody.
    if (!uses.IsFood(row.ID) || uses.GetUseFunc(row.ID) == ItemUseFuncGroup::cantEat) continue;
    if (!ItemUseFuncGroup::Nourishes(BegItem(row.ID)))
      Log::Error(row.ID + " is eaten or drunk, but feeds nobody");
  }
}

void CheckPlansAndBooks() {
  const Json presents = GameDataAssetConfigFile::LoadTextAsset("presents");
  for (const Json& present : presents["item_list"].Items()) {
    const std::string& id = present.At("id").AsText();
    NeedItem("presents", id);
    for (const auto& [kind, people] : present["interactions"].Members())
      for (const Json& person : people.Items())
        Need(PeopleLookConfig::GetData(person.AsText()), id, person.AsText());
  }
  // These managers are local and filled from the assets here, so the lookups below don't depend on
  // a running game.
  ItemMakeConfigManager plans;
  plans.ReparseItemMakeInfo({"crafting"});
  plans.OnGameStart();
  BookDataManager books;
  books.Init({"books"});
  // This asks for a book entry for each BOOK_ row; the loop over AllBooks asks the reverse, that
  // each entry has an item.
  for (const ItemConfig& row : ItemConfig::Rows())
    if (row.ItemType == BegItemType::BOOK_)
      Need(books.GetBookData(row.ID) != nullptr, "the item table", row.ID);
  // All the conditions must hold for an error: a plan exists, the row forbids taking or moving,
  // there is no template of that id, and the type is ART_WORK_ or LAND_.
  for (const ItemConfig& row : ItemConfig::Rows())
    if (plans.GetItemMakeInfo(row.ID) && row.CanbeGetOrMove == 0 && !Templates::instance().Has(row.ID) &&
        (row.ItemType == BegItemType::ART_WORK_ || row.ItemType == BegItemType::LAND_))
      Log::Error(row.ID + " can be made and placed, but never taken away again");
  for (const auto& book : books.AllBooks()) {
    const std::string &id = book->book_id, &taught = book->relevent_item_id;
    NeedItem("books", id);
    // A row alone isn't enough: RecipeManager leaves out rows without Use, so
    // CheckAndAddNewLearnedRecipe would refuse such a recipe and the book would teach nothing.
    if (book->book_type == BookData::RECIPE_)
      Need(RecipeConfig::GetData(taught) && RecipeConfig::GetData(taught)->Use, id, taught);
    if (book->book_type == BookData::BLUEPRINE_) Need(plans.GetItemMakeInfo(taught), id, taught);
    // The plans and cards listed for a book are checked whatever its type is.
    for (const std::string& plan : BookReadFinishFuncGroup::PlansOf(id))
      Need(plans.GetItemMakeInfo(plan), id, plan);
    for (const std::string& card : BookReadFinishFuncGroup::CardsOf(id))
      Need(CardConfig::GetData(card), id, card);
  }
}

// Constructed during static initialization; nothing else in this file calls the three checks.
const ContentCheck itemUsesCheck("uses, books and plans", [] {
  CheckUses();
  CheckThatFoodFeeds();
  CheckPlansAndBooks();
});

}  // namespace

}  // namespace seaside
