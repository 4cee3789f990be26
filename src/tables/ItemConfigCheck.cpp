#include "core/GameDataAssetConfigFile.h"
#include "engine/base/Log.h"
#include "engine/draw/PictureCatalogue.h"
#include "engine/driver/ContentCheck.h"
#include "tables/ExpectedCounts.h"
#include "tables/ItemConfig.h"
#include "tables/ItemConfigLoader.h"
#include "tables/RecipeConfig.h"

#include <set>

namespace seaside {

namespace {

// How many items have each value of a column. A changed number shows a mistake in the table files.
struct Figures {
  const char* column;
  std::vector<std::string> (*values)(const ItemConfig&);
};
template <auto kMember>
std::vector<std::string> Number(const ItemConfig& row) {
  return {std::to_string(row.*kMember)};
}

std::vector<std::string> PropertyKeys(const ItemConfig& row) {
  std::vector<std::string> keys;
  for (const auto& [key, value] : row.Properties())
    if (value != 0) keys.push_back(key);
  return keys;
}

const Figures kFigures[] = {
    {"ItemType", Number<&ItemConfig::ItemType>},
    {"SubItemType", Number<&ItemConfig::SubItemType>},
    {"FoldNum", Number<&ItemConfig::FoldNum>},
    {"IsMLRChoice", Number<&ItemConfig::IsMLRChoice>},
    {"CanbeGetOrMove", Number<&ItemConfig::CanbeGetOrMove>},
    {"CanDrop", Number<&ItemConfig::CanDrop>},
    {"init_tags", [](const ItemConfig& row) { return row.Tags(); }},
    {"add_config", PropertyKeys},
    {"Desc",
     [](const ItemConfig& row) { return std::vector<std::string>{row.Desc.empty() ? "none" : "some"}; }},
    {"texturePath",
     [](const ItemConfig& row) {
       return std::vector<std::string>{row.texturePath == row.ID ? "own"
                                       : row.texturePath.empty() ? "none"
                                                                 : "other"};
     }},
};

void CheckFigures(const Figures& figures, const Table<ItemConfig, &ItemConfig::ID>& rows) {
  ExpectedCounts::Counts counts;
  for (const ItemConfig& row : rows)
    for (const std::string& value : figures.values(row)) ++counts[value];
  ExpectedCounts::Compare(std::string("items ") + figures.column, counts);
}

// Checks one item.
void CheckRow(const ItemConfig& row, const PictureCatalogue& pictures) {
  const auto report = [&](const std::string& fault) { Log::Error(row.ID + ": " + fault); };
  if (row.ID.empty() || row.textName.empty() || row.FoldNum < 1)
    report("has no id, no name or no room in a bag");
  for (const std::string& tag : row.Tags())
    if (!ExpectedCounts::Of("items init_tags").contains(tag)) report("there is no tag \"" + tag + "\"");
  // Most items have a template of their own for the hand. These templates are shared.
  static const std::set<std::string> shared{"hand_recipe",  "hand_fiction", "hand_music_sheet",
                                            "hand_jingshu", "hand_niu_nai", "hand_ji_dan"};
  if (!row.HasHandItem.empty() && row.HasHandItem != "hand_" + row.ID && !shared.contains(row.HasHandItem))
    report(row.HasHandItem + " is held for nothing else");
  if (row.ID != "empty_item" && !pictures.Has(row.texturePath))
    report("there is no picture \"" + row.texturePath + "\"");
}

const ContentCheck itemCheck("items", [] {
  RecipeConfig::Init();
  Table<ItemConfig, &ItemConfig::ID> rows;
  rows.Load(Files::Content() / "tables" / ItemConfig::kPlace, ItemConfig::Columns());
  for (const Figures& figures : kFigures) CheckFigures(figures, rows);

  ItemConfig::Init();
  std::set<std::string> ids;
  for (const ItemConfig& row : rows) ids.insert(row.ID);
  for (const Files::Path& file : Files::List(Files::Content() / "texts", ".json")) {
    const std::string name = file.stem().string();
    if (!name.starts_with("items_extra")) continue;
    const Json more = GameDataAssetConfigFile::LoadTextAsset(name);
    for (const Json& row : more.Items())
      if (const std::string id = row.Get("ID", ""); !ids.insert(id).second)
        Log::Error(name + ": " + id + ": there is such an item already");
    ItemConfigLoader::LoadJsonToItemConfig(more, name);
  }
  PictureCatalogue pictures;
  pictures.Load();
  for (const ItemConfig& row : ItemConfig::Rows()) CheckRow(row, pictures);
});

}  // namespace

}  // namespace seaside
