/*
 * Checks the items of the game and logs an error for each fault it finds. It first gathers the ids
 * from the item tables, then compares the extra JSON files with them and hands these files to
 * ItemConfigLoader. Last, CheckRow tests each row of ItemConfig for its basic fields, tags,
 * properties, hand template and picture.
 */
#include "core/GameDataAssetConfigFile.h"
#include "engine/base/Log.h"
#include "engine/draw/PictureCatalogue.h"
#include "engine/driver/ContentCheck.h"
#include "tables/ItemConfig.h"
#include "tables/ItemConfigLoader.h"
#include "tables/ItemTagConfig.h"

#include <set>

namespace seaside {

namespace {

// Checks one item.
void CheckRow(const ItemConfig& row, const PictureCatalogue& pictures) {
  // Faults are logged and the checks go on, so one run can show several faults of the same item.
  const auto report = [&](const std::string& fault) { Log::Error(row.ID + ": " + fault); };
  if (row.ID.empty() || row.textName.empty() || row.FoldNum < 1)
    report("has no id, no name or no room in a bag");
  for (const std::string& tag : row.Tags())
    if (!ItemTagConfig::GetData(tag)) report("item_tags.tsv has no tag \"" + tag + "\"");
  // A new property must be added here before an item can use it. The five that Properties gives to
  // all items have to stay in the set, or every item would be reported.
  static const std::set<std::string, std::less<>> properties{"add_house_grade",
                                                             "baoshi",
                                                             "jingli",
                                                             "blood",
                                                             "power",
                                                             "durability",
                                                             "handy",
                                                             "kaixin",
                                                             "scroll_success_ratio",
                                                             "blast",
                                                             "jian_kang",
                                                             "fuel",
                                                             "qiang_jian",
                                                             "beat_back",
                                                             "animal_baoshi",
                                                             "add_nutrtion",
                                                             "add_growth",
                                                             "capacity",
                                                             "thirsty",
                                                             "kai_xin",
                                                             "ti_xing",
                                                             "drill_hit_interval"};
  for (const auto& [name, value] : row.Properties())
    if (!properties.contains(name)) report("there is no property \"" + std::string(name) + "\"");
  // Most items have a template of their own for the hand. These templates are shared.
  static const std::set<std::string> shared{"hand_recipe",  "hand_fiction", "hand_music_sheet",
                                            "hand_jingshu", "hand_niu_nai", "hand_ji_dan"};
  // An item with the id "apple" passes with "hand_apple", with no template, or with one of the
  // shared ones. A new template for several items has to be added to that set.
  if (!row.HasHandItem.empty() && row.HasHandItem != "hand_" + row.ID && !shared.contains(row.HasHandItem))
    report(row.HasHandItem + " is held for nothing else");
  // texturePath is tested even if the item has a picture under its own id, which Sprite would
  // prefer. Only "empty_item" may name a picture that doesn't exist.
  if (row.ID != "empty_item" && !pictures.Has(row.texturePath))
    report("there is no picture \"" + row.texturePath + "\"");
}

const ContentCheck itemCheck("items", [] {
  // This table is separate from ItemConfig's own rows, so the ids start with exactly what the
  // files in the items folder hold.
  Table<ItemConfig, &ItemConfig::ID> rows;
  rows.Load(Files::Content() / "tables" / ItemConfig::kPlace, ItemConfig::Columns());
  std::set<std::string> ids;
  for (const ItemConfig& row : rows) ids.insert(row.ID);
  for (const Files::Path& file : Files::List(Files::Content() / "texts", ".json")) {
    const std::string name = file.stem().string();
    // The name has no ".json" any more, and only its beginning counts: "items_extra_winter" is
    // read, "more_items_extra" is not.
    if (!name.starts_with("items_extra")) continue;
    const Json more = GameDataAssetConfigFile::LoadTextAsset(name);
    // The insertion fails if the id is in the tables, in an earlier extra file or further up in
    // this one. As new ids join the set at once, two extra files that both bring "lamp" are
    // noticed too: the second is reported.
    for (const Json& row : more.Items())
      if (const std::string id = row.Get("ID", ""); !ids.insert(id).second)
        Log::Error(name + ": " + id + ": there is such an item already");
    // All rows are handed over, including those just reported. This has to happen before the walk
    // over ItemConfig's rows below.
    ItemConfigLoader::LoadJsonToItemConfig(more, name);
  }
  // Loaded once and passed to each CheckRow by reference, so the catalogue isn't read again for
  // every item.
  PictureCatalogue pictures;
  pictures.Load();
  for (const ItemConfig& row : ItemConfig::Rows()) CheckRow(row, pictures);
});

}  // namespace

}  // namespace seaside
