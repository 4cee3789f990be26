// What `--check-content` asks of clothes, tastes, the mirror, the songs and the romances.
#include "characters/PawnGenData.h"
#include "core/GameDataAssetConfigFile.h"
#include "engine/audio/Sound.h"
#include "engine/base/Lists.h"
#include "engine/base/Log.h"
#include "engine/driver/ContentCheck.h"
#include "social/JsonCReader.h"
#include "social/SocialManager.h"
#include "social/clothing/ClothingTagManager.h"
#include "social/clothing/StyleMirrorSystem.h"
#include "social/roles/NoticeBoardRoles.h"
#include "social/roles/Romance.h"
#include "tables/ItemConfig.h"

#include <map>

namespace seaside {

namespace {

// Logs and returns, so that a run goes on after a missing item and reports the others too.
void CheckItem(const std::string& id, const std::string& where) {
  if (!ItemConfig::GetData(id)) Log::Error(where + ": there is no item \"" + id + "\"");
}

// Reads the table's init_tags and stops at the first item that carries the tag; one such item is
// enough.
void CheckTag(const std::string& tag, const std::string& where) {
  for (const ItemConfig& row : ItemConfig::Rows())
    if (Contains(row.init_tags, tag)) return;
  Log::Error(where + ": no item has the tag \"" + tag + "\"");
}

// Compares in both directions: a described piece must exist as an item, and a CLOTH_ item must
// have a description.
void CheckClothes(const ClothingTagManager& clothes) {
  for (const ClothingTag& piece : clothes.GetAllTags()) CheckItem(piece.id, "clothes");
  for (const ItemConfig& row : ItemConfig::Rows()) {
    // Heads, beards and hair share the CLOTH_ type but need no description. "head_" and "beard_"
    // must begin the id, while "hair" may stand anywhere in it.
    const bool isBody = row.ID.starts_with("head_") || row.ID.starts_with("beard_") ||
                        row.ID.find("hair") != std::string::npos;
    if (row.ItemType == BegItemType::CLOTH_ && !isBody && !clothes.GetClothingTag(row.ID))
      Log::Error("clothes: nothing is said of " + row.ID);
  }
}

// A word that stands only once in both is mistyped.
void CheckWords(const Json& clothes, const Json& tastes) {
  // Counts over both lists together, so a word used by one piece and by one taste reaches 2 and
  // passes.
  std::map<std::string, int> uses;
  for (const Json* list : {&clothes["cloth_tag"], &tastes["npc_clothing_preferences"]})
    for (const Json& entry : list->Items())
      for (const auto& [kind, words] : entry.Members())
        if (std::string_view(kind).ends_with("Tags"))
          for (const Json& word : words.Items()) ++uses[word.AsText()];
  for (const auto& [word, count] : uses)
    if (count == 1) Log::Error("clothes: \"" + word + "\" stands only once, and in no taste");
}

// Follows halfTheTime and andThen by calling itself, so a moment nested deep in a script is
// checked like one at the top.
void CheckMoment(const Romance::Moment& moment, const Romance::Script& script, const std::string& person) {
  if (!moment.gives.empty() && !script.lists.Has(moment.gives))
    Log::Error(person + " has no list " + moment.gives);
  // The wish is built only to learn whether its id is known, and is dropped at once. An id that
  // CreateWishDialogById doesn't list gives null.
  if (!SocialManager::CreateWishDialogById(moment.kind, person))
    Log::Error(person + " knows no wish " + moment.kind);
  for (const auto& other : {moment.halfTheTime, moment.andThen})
    if (other) CheckMoment(*other, script, person);
}

// Loads the person's script and checks what it names against the item table, then walks through
// its moments.
void CheckRomance(const std::string& person) {
  const Romance::Script script = Romance::Script::Load(person);
  // Entries that begin with "_give" are not looked up as items; the rest of a list must be item
  // ids.
  for (const auto& [name, list] : script.lists)
    for (const std::string& id : list)
      if (!id.starts_with("_give")) CheckItem(id, person);
  if (script.confession.items.empty()) Log::Error(person + " has no flower to name as the one of a proposal");
  for (const std::string& id : script.confession.items) CheckItem(id, person);
  for (const std::string& tag : script.confession.tags) CheckTag(tag, person);
  // A favourite may name an item, a tag or both, so an empty one of the two is no error.
  for (const Romance::Favourite& favourite : script.favourites) {
    if (!favourite.item.empty()) CheckItem(favourite.item, person);
    if (!favourite.tag.empty()) CheckTag(favourite.tag, person);
  }
  // The morning and the hour are one choice each. Wrapped in a list of two they get the same type
  // as the night lists, and one loop serves them all.
  for (const auto& choices : {script.night, script.lateNight, {script.morning, script.hour}})
    for (const Romance::Choice& choice : choices)
      for (const Romance::Moment& moment : choice) CheckMoment(moment, script, person);
}

// A static object with the check as a lambda. Both clothing tables must be loaded into the manager
// before CheckClothes and before the taste of each person is asked for below.
const ContentCheck socialCheck("social life", [] {
  ClothingTagManager clothes;
  const Json pieces = JsonCReader::ParseJsoncFromTextAsset("clothes"),
             tastes = JsonCReader::ParseJsoncFromTextAsset("clothing_tastes");
  clothes.LoadClothingTags(pieces);
  clothes.LoadNPCClothingPreferences(tastes);
  CheckClothes(clothes);
  CheckWords(pieces, tastes);
  StyleMirrorSystem().LoadFromTextAsset("style_mirror");
  const Json salon = GameDataAssetConfigFile::LoadTextAsset("hair_styles");
  for (const Json& hair : salon.At("hairstyle_choice").Items())
    CheckItem(hair.At("res_id").AsText(), "hair_styles");
  for (const auto& [song, name] : Fuyue::_guitar_name_dict)
    if (!Sounds::instance().Has(song)) Log::Error("Fu Yue's song has no sound: " + song);
  const Json everybody = GameDataAssetConfigFile::LoadTextAsset("people/everybody");
  // Everybody on the list needs a taste in clothes, but only those with _canMarry have their
  // romance script loaded and checked.
  for (const Json& id : everybody.At("_allPawnGenDataList").Items()) {
    if (!clothes.GetPreference(id.AsText())) Log::Error(id.AsText() + " has no taste in clothes");
    if (PawnGenData::Load(id.AsText())->_canMarry) CheckRomance(id.AsText());
  }
});

}  // namespace

}  // namespace seaside
