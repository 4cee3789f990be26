#include "engine/base/Files.h"
#include "engine/base/Log.h"
#include "engine/driver/ContentCheck.h"
#include "tables/ItemConfig.h"
#include "tables/ItemConfigLoader.h"

namespace seaside {

namespace {

// The keys under which goods, prices and prizes name their items.
bool NamesAnItem(std::string_view key) {
  return key == "item_id" || key == "itemId" || key == "itemid" || key == "_itemId" ||
         key == "_get_item_id" || key == "id";
}

// Shelves take a share of the reference price, and many items have none.
void CheckPrices(const Json& rows, const std::string& file) {
  for (const Json& row : rows.Items())
    if (const ItemConfig* item = ItemConfig::GetData(row.Get("item_id", ""));
        item && item->Reference_Price < 1)
      Log::Warning(file + ": \"" + item->ID + "\" would be sold for nothing");
}

void CheckItems(const Json& value, const std::string& file) {
  if (value.IsArray())
    for (const Json& entry : value.Items()) CheckItems(entry, file);
  if (!value.IsObject()) return;
  for (const auto& [key, member] : value.Members()) {
    if (NamesAnItem(key) && member.IsText() && !ItemConfig::GetData(member.AsText()))
      Log::Warning(file + ": there is no item \"" + member.AsText() + "\"");
    if (key.find("Supply") != std::string::npos && member.IsArray()) CheckPrices(member, file);
    CheckItems(member, file);
  }
}

const ContentCheck check("goods", [] {
  ItemConfig::Init();
  ItemConfigLoader::LoadAllItemConfigsSync({"items_extra", "items_extra_midautumn"});
  for (const char* place : {"templates/economy", "texts/stalls", "cloud"})
    for (const Files::Path& file : Files::List(Files::Content() / place, ".json"))
      if (std::string text; Files::Read(file, text)) CheckItems(Json::Parse(text), file.filename().string());
});

}  // namespace

}  // namespace seaside
