// What `--check-content` asks of the ways to come by an item, and of the pots that recipes need.
#include "engine/base/Files.h"
#include "engine/base/Lists.h"
#include "engine/base/Log.h"
#include "engine/base/Text.h"
#include "engine/driver/ContentCheck.h"
#include "items/RecipeManager.h"
#include "items/use/ItemUseFuncGroup.h"
#include "social/JsonCReader.h"
#include "social/clothing/ClothingTagManager.h"
#include "tables/ItemConfig.h"
#include "tables/RecipeConfig.h"
#include "tables/SurpriseBoxConfig.h"

#include <algorithm>
#include <map>
#include <set>

namespace seaside {

namespace {

// A file that can't be read counts as an empty value, in which Sources finds nothing.
Json ReadContent(const Files::Path& file) {
  std::string text;
  return Files::Read(file, text) ? Json::Parse(text) : Json();
}

// The items that goods, harvests, finds, presents and scenes name.
class Sources {
 public:
  bool Has(const std::string& id) const { return _ids.contains(id); }
  void Add(const std::string& id) { _ids.insert(id); }

  // Walks the whole tree and lets the keys decide. Below a giving key AddAll takes each text, a
  // taking key is skipped with all that is in it, and other keys are only searched further. A shop
  // with the item_id "nai_cha" and a need_item_list that names "xian_jin" thus adds "nai_cha"
  // alone.
  void Read(const Json& value) {
    if (value.IsArray())
      for (const Json& entry : value.Items()) Read(entry);
    if (!value.IsObject()) return;
    for (const auto& [key, member] : value.Members())
      if (Gives(key))
        AddAll(member);
      else if (!Takes(key))
        Read(member);
  }

  // Texts may be whole lists, as those of mails: "nai_cha:1&mian_bao:2".
  void AddAll(const Json& value) {
    // An entry without a count has no colon, and substr then keeps all of it.
    if (value.IsText())
      for (const std::string_view entry : Split(value.AsText(), '&'))
        AddSpawned(entry.substr(0, entry.find(':')));
    if (value.IsArray())
      for (const Json& entry : value.Items()) AddAll(entry);
    // Keys no longer matter here: whatever lies below a giving key is taken, even under a name
    // that Takes knows.
    if (value.IsObject())
      for (const auto& member : value.Members()) AddAll(member.value);
  }

 private:
  // A new key that hands out items has to be added here. Read ignores texts under other keys, so
  // its items would be reported as impossible to get.
  static bool Gives(std::string_view key) {
    static constexpr std::string_view keys[] = {
        "item_id", "itemId",   "itemid", "_itemId", "_get_item_id",    "item_list",
        "_obj_id", "_drop_id", "_id",    "value",   "_releventItemId", "_dischargeObjId",
        "_milkId", "lists",    "gives",  "drop",    "AkeaFurnitureIds"};
    return Contains(keys, key) || key.starts_with("_give");
  }
  // Lists of things that somebody takes from the player.
  static bool Takes(std::string_view key) {
    // These lists use keys such as item_id as well. Without this exception, a thing that a shop
    // wants would count as a thing that it gives.
    static constexpr std::string_view keys[] = {"need_item_list", "_shopAcqItems", "_allAcquireItemList",
                                                "_recycleItemList", "riddles"};
    return Contains(keys, key);
  }
  // Adds the item behind a spawned object and also the id as it stands: "wild_x" adds x and
  // wild_x, and "litter_x" adds trash_x and litter_x. The 7 is the length of "litter_".
  void AddSpawned(std::string_view id) {
    for (const std::string_view kind : {"wild_", "drop_"})
      if (id.starts_with(kind)) Add(std::string(id.substr(kind.size())));
    if (id.starts_with("litter_")) Add("trash_" + std::string(id.substr(7)));
    Add(std::string(id));
  }

  std::set<std::string> _ids;
};

// Whether a partner gives it as a meal. Most people never cook for the player.
bool IsCooked(const Json& interactions) {
  for (const auto& [meal, list] :
       {std::pair{"give_as_breakfast", "_giveBreakfastList"}, {"give_as_dinner", "_giveDinnerList"}})
    for (const Json& cook : interactions[meal].Items()) {
      std::string romance;
      Files::Read(Files::Content() / "texts/romances" / (cook.AsText() + ".json"), romance);
      // The file is searched as plain text, so the name of the list is enough. What the list holds
      // is not looked at.
      if (romance.find(list) != romance.npos) return true;
    }
  return false;
}

// Files that name items under known keys go through Read. Tables that keep the ids in rows or as
// keys are added one by one, because Read would miss them or take too much.
Sources AllSources() {
  Sources sources;
  for (const std::string place : {"templates/economy", "templates/farm", "templates/places", "texts/stalls",
                                  "texts/people", "texts/romances", "texts/shows", "cloud"})
    for (const Files::Path& file : Files::List(Files::Content() / place, ".json"))
      sources.Read(ReadContent(file));
  for (const char* text : {"MidAutumnEvent.json", "christmas_exchange.json"})
    sources.Read(ReadContent(Files::Content() / "texts" / text));
  // This file must not go through Read: "item_list" is a giving key, so all presents would count,
  // whether somebody cooks them or not.
  const Json presents = ReadContent(Files::Content() / "texts/presents.json");
  for (const Json& present : presents["item_list"].Items())
    if (IsCooked(present["interactions"])) sources.Add(present.Get("id", ""));
  const Json plans = ReadContent(Files::Content() / "texts/crafting.json");
  for (const Json& plan : plans["make_item_config"].Items()) sources.Add(plan.Get("id", ""));
  // The id of a lot is its key and not a value, so neither Read nor AddAll would find it.
  for (const auto& box : ItemUseFuncGroup::Content()["random_boxes"].Members())
    for (const auto& lot : box.value["lots"].Members()) sources.Add(std::string(lot.key));
  for (const auto& box : ItemUseFuncGroup::Content()["cloth_boxes"].Members()) sources.AddAll(box.value);
  for (const SurpriseBoxConfig& loot : SurpriseBoxConfig::Rows()) sources.Add(loot.ItemID);
  for (const RecipeConfig& recipe : RecipeConfig::Rows()) sources.Add(recipe.ID);  // or it is not in the game
  for (const ItemConfig& item : ItemConfig::Rows())
    if (item.IsMLRChoice > 0) sources.Add(item.ID);
  return sources;
}

// The items that a player must be able to get. Some clothes and furniture are only for townspeople and rooms.
std::set<std::string> WantedItems(const std::vector<RecipeTranslationData>& recipes) {
  // The ids come from the item table, the routines, the recipes and the clothes catalogue. An item
  // can be in several of them, and the set keeps it from being reported twice.
  std::set<std::string> wanted;
  for (const ItemConfig& item : ItemConfig::Rows())
    if (item.ItemType == BegItemType::FOOD_ || item.ItemType == BegItemType::BOOK_ ||
        item.ItemType == BegItemType::SEED_ || std::ranges::any_of(item.Tags(), [](const auto& tag) {
          return tag == "task_item" || tag == "di_qi";
        }))
      wanted.insert(item.ID);
  for (const auto& routine : ItemUseFuncGroup::Content()["routines"].Members())
    for (const Json& id : routine.value.Items()) wanted.insert(id.AsText());
  for (const RecipeTranslationData& recipe : recipes)
    for (const auto& material : recipe._material_list)
      if (material._materialType == RecipeTranslationData::Material::SHICAI_) wanted.insert(material._id);
  ClothingTagManager clothes;
  clothes.LoadClothingTags(JsonCReader::ParseJsoncFromTextAsset("clothes"));
  for (const ClothingTag& piece : clothes.GetAllTags())
    if (piece.IsInCatalogue()) wanted.insert(piece.id);
  return wanted;
}

// Each unit takes a place in the pot.
void CheckPots(const std::vector<RecipeTranslationData>& recipes) {
  // For each cooking process, the places in the largest container. The largest is enough, since a
  // recipe needs only one appliance that can hold it.
  std::map<std::string, int> places;
  const Json appliances = ReadContent(Files::Content() / "templates/homes/appliances.json");
  for (const auto& appliance : appliances["templates"].Members())
    for (const auto& part : appliance.value.Members())
      if (part.value.IsObject() && part.value.Has("_cook_process")) {
        // A process that is seen for the first time starts at 0, so any larger size replaces it. A
        // container without a size of its own counts as 4.
        int& most = places[part.value.Get("_cook_process", "")];
        most = std::max(most, part.value["_cookContainer"].Get("_begSize", 4));
      }
  for (const RecipeTranslationData& recipe : recipes) {
    int units = 0;
    // Counts the least number of each material: 2, 1 and 2 units need 5 places, which is too much
    // if the largest container has 4.
    for (const auto& material : recipe._material_list) units += material.number_min;
    // A process that no appliance offers reads as 0 places here, so each recipe for it that needs
    // at least one unit is reported.
    if (units > places[recipe._process_id])
      Log::Error("no appliance for \"" + recipe._process_id + "\" holds what " + recipe._id + " needs");
  }
}

// Checks the pots, then compares items and sources in both directions. A wanted item needs a
// source or an entry in item_sources.json, which lists the exceptions.
const ContentCheck sourcesCheck("sources of items", [] {
  RecipeManager recipes;
  // Has to come first, as both CheckPots and WantedItems work on the recipes that this reads.
  recipes.ReparseRecipeTranslationData();
  CheckPots(recipes.AllRecipes());

  const Json others = ReadContent(Files::Content() / "texts/item_sources.json");
  const Sources sources = AllSources();
  for (const std::string& id : WantedItems(recipes.AllRecipes()))
    if (!sources.Has(id) && !others.Has(id)) Log::Error("nobody can come by the item \"" + id + "\"");
  // Keeps the exceptions short: an entry is reported if its item doesn't exist or if a source has
  // been found for it in the meantime.
  for (const auto& [id, reason] : others.Members())
    if (!ItemConfig::GetData(id) || sources.Has(std::string(id)))
      Log::Error("item_sources need not name \"" + id + "\"");
});

}  // namespace

}  // namespace seaside
