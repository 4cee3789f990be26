/*
 * Checks the tables against each other and against pictures, assets and source code; faults are
 * reported, and nothing is repaired. The object at the end runs the steps in order. They read the
 * shared rows without calling Init, so the tables have to be filled before: an empty one passes
 * its own loop, but lookups in it find nothing. Row counts are the exception, as they are taken
 * from the files themselves.
 */
#include "core/GameDataAssetConfigFile.h"
#include "engine/base/Lists.h"
#include "engine/base/Log.h"
#include "engine/draw/PictureCatalogue.h"
#include "engine/driver/ContentCheck.h"
#include "engine/driver/SourceCode.h"
#include "tables/BuffConfig.h"
#include "tables/CardBuffConfig.h"
#include "tables/CardConfig.h"
#include "tables/FishConfigManager.h"
#include "tables/IdeaConfig.h"
#include "tables/ItemConfig.h"
#include "tables/ItemTagConfig.h"
#include "tables/LanguageConfig.h"
#include "tables/PeopleCharacterConfig.h"
#include "tables/PeopleMannerConfig.h"
#include "tables/PropertyConfig.h"
#include "tables/RecipeConfig.h"
#include "tables/SurpriseBoxConfig.h"

#include <set>

namespace seaside {

namespace {

using Words = std::set<std::string, std::less<>>;

void Report(std::string_view table, const std::string& row, const std::string& fault) {
  Log::Error(std::string(table) + ": " + row + ": " + fault);
}

void CheckCounts() {
  const Files::Path tables = Files::Content() / "tables";
  TableFile counts(tables / "expected_counts.tsv", {"table", "rows"});
  while (counts.Next()) {
    std::string text;
    Files::Read(tables / counts.Cell(0), text);
    // A header, a comment line, two rows and an empty last line give -1 + 1 + 2 = 2.
    int rows = -1;  // the header is no row
    for (const std::string_view line : Split(text, '\n')) rows += !line.empty() && line[0] != '#';
    // The counts are compared as texts, so the expected number must be written plainly, without
    // leading zeros.
    if (counts.Cell(1) != std::to_string(rows))
      counts.Refuse(std::string(counts.Cell(0)) + " had " + std::string(counts.Cell(1)) +
                    " rows, and now has " + std::to_string(rows));
  }
}

void CheckManners() {
  for (const PeopleMannerConfig& manner : PeopleMannerConfig::Rows())
    for (const std::string& trait : manner.NeedCharacters)
      if (!PeopleCharacterConfig::GetData(trait)) Report("manners", manner.ID, "there is no trait " + trait);
}

void CheckCards() {
  for (const CardConfig& card : CardConfig::Rows()) {
    if (!card.ReleventBuff.empty() && !CardBuffConfig::GetData(card.ReleventBuff))
      Report("cards", card.ID, "there is no state " + card.ReleventBuff);
    // Cards with several levels need numbers in multiples of three: 6 pass, 7 are reported. An
    // empty list passes, too.
    if (card.MaxLevel > 1 && card.ValList.size() % 3 != 0) Report("cards", card.ID, "a level has no number");
  }
}

void CheckPictures() {
  PictureCatalogue pictures;
  // The catalogue has to be loaded before the lambda below asks it for pictures.
  pictures.Load();
  const auto check = [&](const char* table, const std::string& row, const std::string& picture) {
    if (!pictures.Has(picture)) Report(table, row, "there is no picture " + picture);
  };
  // A buff's picture is found by the buff's own ID. Buffs that aren't shown need none.
  for (const BuffConfig& buff : BuffConfig::Rows())
    if (buff.IsShow) check("buffs", buff.BuffID, buff.BuffID);
  for (const PropertyConfig& property : PropertyConfig::Rows())
    check("properties", property.ID, property.texturePath);
  for (const IdeaConfig& idea : IdeaConfig::Rows()) check("ideas", idea.ID, idea.TexturePath);
}

// Checks the tables that name items. Items from "items_extra" count, too.
void CheckItems() {
  // Gathered first because a recipe's material may be a tag, and that counts as known if at least
  // one item has it.
  Words tags;
  for (const ItemConfig& item : ItemConfig::Rows())
    for (const std::string& tag : item.Tags()) tags.insert(tag);

  for (const SurpriseBoxConfig& loot : SurpriseBoxConfig::Rows())
    if (!ItemConfig::GetData(loot.ItemID)) Report("surprise_box", loot.ItemID, "there is no such item");
  for (const ItemTagConfig& tag : ItemTagConfig::Rows())
    for (const std::string& other : tag.exclude_tags)
      if (!ItemTagConfig::GetData(other)) Report("item_tags", tag.ID, "there is no tag " + other);
  for (const RecipeConfig& recipe : RecipeConfig::Rows()) {
    if (!ItemConfig::GetData(recipe.ID)) Report("recipes", recipe.ID, "there is no such item");
    for (const std::string& material :
         {recipe.Material_0, recipe.Material_1, recipe.Material_2, recipe.Material_3}) {
      // "meat&[2:10]" gives "meat". Without a "&", find returns npos and substr keeps the whole
      // text.
      const std::string id = material.substr(0, material.find('&'));
      // Recipes that aren't in use may name things that don't exist, and an empty material is an
      // unused place.
      if (recipe.Use && !id.empty() && !tags.contains(id) && !ItemConfig::GetData(id))
        Report("recipes", recipe.ID, "nothing is " + id);
    }
  }

  // Checked in both directions: items tagged as fish need an entry for their room, and entries
  // need an item.
  FishConfigManager fish;
  fish.LoadConfig("fish_tanks");
  for (const ItemConfig& item : ItemConfig::Rows())
    if (Contains(item.init_tags, "fish") && !fish.GetFishConfig(item.ID))
      Report("fish_tanks", item.ID, "nobody knows how much room it takes");
  for (const FishTankEntry& tank : fish.Config().fish_tank_config)
    if (!ItemConfig::GetData(tank.item_id)) Report("fish_tanks", tank.item_id, "there is no such item");

  const Json riddles = GameDataAssetConfigFile::LoadTextAsset("lantern_riddles");
  for (const Json& riddle : riddles["lantern_riddle_list"].Items())
    if (!ItemConfig::GetData(riddle.Get("answer_item_id", "")))
      Report("lantern_riddles", riddle.Get("id", ""), "nothing answers it");
}

// The "{0}" and "{Jump:" places and the tags of a text.
std::multiset<std::string> PartsOf(const std::string& text) {
  // A multiset is sorted, as std::ranges::includes needs it below, and equal whatever the order in
  // the text, so a translation may move its parts.
  std::multiset<std::string> parts;
  for (size_t at = text.find_first_of("{<"); at != text.npos; at = text.find_first_of("{<", at + 1)) {
    // A part ends with the first of the closing characters, so arguments are left out: "{0}" stays
    // whole, "{Jump:shop}" gives "{Jump:" and "<color=red>" gives "<color=".
    std::string part = text.substr(at, text.find_first_of("}>=:", at) + 1 - at);
    // Tags are counted each time, places once: "{0} or {0}" equals "{0}", but two "<b>" don't
    // equal one.
    if (part[0] == '<' || !Contains(parts, part)) parts.insert(std::move(part));
  }
  return parts;
}

// Checks that translations keep the places and tags of a text; those to other languages than Chinese may say
// more, if all of them do. And that none is itself translated: a label may look up a name that is translated
// already.
void CheckLanguages() {
  for (const LanguageConfig& row : LanguageConfig::Rows()) {
    const auto parts = PartsOf(row.ID), inEnglish = PartsOf(row.English);
    // Finds numbered places, with the digit right after the bracket, that are in the English text
    // but neither in the Chinese nor in the Korean or Japanese one. If "{0}" became "{0} {1}" in
    // English, "{1}" passes here only if Korean or Japanese has it, too. The capture takes the
    // others' parts once, not for each part.
    const auto isNew = [&, inOthers = PartsOf(row.Korean + row.Japanese)](const std::string& part) {
      return part.find_first_of("0123456789") == 1 && !parts.contains(part) && !inOthers.contains(part);
    };
    // English must have at least the parts of the Chinese text. An empty translation is missing,
    // not wrong.
    if (!row.English.empty() &&
        (!std::ranges::includes(inEnglish, parts) || std::ranges::any_of(inEnglish, isNew))) {
      Report("languages", row.ID, "the English text lacks a place or a tag, or has one too many");
      // The other languages are measured by the English parts, so going on would report the same
      // fault again for them.
      continue;
    }
    for (const auto language : {&LanguageConfig::English, &LanguageConfig::Korean, &LanguageConfig::Japanese,
                                &LanguageConfig::TraditionalChinese, &LanguageConfig::PoliteKorean,
                                &LanguageConfig::PoliteJapanese}) {
      const std::string& text = row.*language;
      // Traditional Chinese has to match the original exactly, even where the English text says
      // more.
      const bool isChinese = language == &LanguageConfig::TraditionalChinese;
      if (!text.empty() && PartsOf(text) != (isChinese ? parts : inEnglish))
        Report("languages", row.ID, "\"" + text + "\" has other places or tags");
      // The translation itself is looked up as a key. If A becomes B and a row B becomes C, a
      // label that looks up twice would show C.
      const LanguageConfig* again = LanguageConfig::GetData(text);
      // A row that gives the same text again does no harm, such as a Traditional Chinese text
      // equal to its own key.
      if (again && !(again->*language).empty() && again->*language != text)
        Report("languages", row.ID, text + " is itself translated, to " + again->*language);
    }
  }
}

const ContentCheck tablesCheck("tables", [] {
  CheckCounts();
  CheckManners();
  CheckCards();
  CheckPictures();
  CheckItems();
  CheckLanguages();
  // The tag is looked up in the tag table, not among the tags of items, so one that no item has
  // passes if it has a row.
  SourceCode::CheckCalls("CheckHasTag", [](std::string_view tag) {
    return ItemTagConfig::GetData(tag) || tag == "outdoor_only";  // which no item has yet
  });
});

}  // namespace

}  // namespace seaside
