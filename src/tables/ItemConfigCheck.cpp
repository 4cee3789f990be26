#include "core/GameDataAssetConfigFile.h"
#include "engine/base/Log.h"
#include "engine/draw/PictureCatalogue.h"
#include "engine/driver/ContentCheck.h"
#include "tables/ItemConfig.h"
#include "tables/ItemConfigLoader.h"

#include <map>
#include <set>

namespace seaside {

namespace {

// What the table files have to hold: how many items have which value, so that no slip in them goes unseen.
struct Figures {
  const char* column;
  std::vector<std::string> (*values)(const ItemConfig&);
  std::string_view expected;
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

constexpr const char* kTags =
    "yi_wu:231 furniture:112 shi_wu:110 material:97 shu_ji:47 eatable:37 weed:33 others:33 tool:29 "
    "woman:24 task_item:23 ming_cai:23 young:20 old:20 yin_pin:19 special_show:15 vegetables:15 "
    "shi_cai:14 meat:14 ore:13 tool_scroll:12 flowers:11 fish:11 FishTankPlaceItem:10 fruit:10 "
    "scroll_property:9 man:9 seed:9 motor_helmet:8 seafood:8 farm_animal:8 jia_qin:8 "
    "special_eat_item:7 tiao_liao:6 guitar_score:6 tulipa:5 treasure:5 chinese_medicine:5 "
    "flower_seed:5 crop:5 trash:4 stool:4 fert:4 mushroom:4 di_qi:3 rou_lei:3 pure_milk:3 tree:3 "
    "myosotis:2 onion:2 egg:2 water:2 yao_wu:2 liao_li:1 salt:1 sugar:1 sauce:1 vinegar:1 arrow:1 "
    "scroll_fix:1 FishTankPlaceStone:1 rong_qi:1 custom:1 beef:1 pork:1 chicken:1 rice:1 "
    "cooked_rice:1 lin_shi:1 direct_place:1 grouper:1 pet:1";
const Figures kFigures[] = {
    {"ItemType", Number<&ItemConfig::ItemType>,
     "0:135 1:607 2:216 3:219 4:47 5:31 6:1 7:37 8:28 9:3 10:2 11:3 12:4"},
    {"SubItemType", Number<&ItemConfig::SubItemType>, "0:1097 1:28 2:4 3:4 5:2 6:91 7:78 8:29"},
    {"FoldNum", Number<&ItemConfig::FoldNum>, "1:988 10:51 30:9 99:248 100:29 299:1 9999:7"},
    {"IsMLRChoice", Number<&ItemConfig::IsMLRChoice>, "0:1240 1:93"},
    {"CanbeGetOrMove", Number<&ItemConfig::CanbeGetOrMove>, "-3:1 -2:1 -1:1 0:614 1:716"},
    {"CanDrop", Number<&ItemConfig::CanDrop>, "0:226 1:1107"},
    {"init_tags", [](const ItemConfig& row) { return row.Tags(); }, kTags},
    {"add_config", PropertyKeys,
     "add_house_grade:100 baoshi:80 jingli:69 blood:68 power:32 durability:29 handy:17 kaixin:13 "
     "scroll_success_ratio:12 blast:9 jian_kang:6 fuel:4 qiang_jian:4 beat_back:3 animal_baoshi:3 "
     "add_nutrtion:2 add_growth:2 capacity:1 thirsty:1 kai_xin:1 ti_xing:1"},
    {"Desc",
     [](const ItemConfig& row) { return std::vector<std::string>{row.Desc.empty() ? "none" : "some"}; },
     "none:743 some:590"},
    {"texturePath",
     [](const ItemConfig& row) {
       return std::vector<std::string>{row.texturePath == row.ID ? "own"
                                       : row.texturePath.empty() ? "none"
                                                                 : "other"};
     },
     "own:1163 other:169 none:1"},
};

void CheckFigures(const Figures& figures, const Table<ItemConfig, &ItemConfig::ID>& rows) {
  std::map<std::string, int> counts;
  for (const ItemConfig& row : rows)
    for (const std::string& value : figures.values(row)) ++counts[value];
  for (const std::string_view each : Split(figures.expected, ' ')) {
    const size_t colon = each.find(':');
    int expected = 0;
    ParseInt(each.substr(colon + 1), expected);
    counts[std::string(each.substr(0, colon))] -= expected;
  }
  for (const auto& [value, difference] : counts)
    if (difference != 0)
      Log::Error(std::string(figures.column) + " \"" + value + "\": " + std::to_string(std::abs(difference)) +
                 (difference > 0 ? " too many" : " too few"));
}

// What holds for every item, from the table files or from more rows.
void CheckRow(const ItemConfig& row, const PictureCatalogue& pictures) {
  const auto report = [&](const std::string& fault) { Log::Error(row.ID + ": " + fault); };
  if (row.ID.empty() || row.textName.empty() || row.FoldNum < 1)
    report("has no id, no name or no room in a bag");
  static const std::vector<std::string_view> known = Split(kTags, ' ');
  for (const std::string& tag : row.Tags())
    if (std::none_of(known.begin(), known.end(), [&](auto each) { return each.starts_with(tag + ":"); }))
      report("there is no tag \"" + tag + "\"");
  // The hand holds an object of its own for most things; these serve many.
  static const std::set<std::string> shared{"hand_recipe",  "hand_fiction", "hand_music_sheet",
                                            "hand_jingshu", "hand_niu_nai", "hand_ji_dan"};
  if (!row.HasHandItem.empty() && row.HasHandItem != "hand_" + row.ID && !shared.contains(row.HasHandItem))
    report(row.HasHandItem + " is held for nothing else");
  if (row.ID != "empty_item" && !pictures.Has(row.texturePath))
    report("there is no picture \"" + row.texturePath + "\"");
}

const ContentCheck itemCheck("items", [] {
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
