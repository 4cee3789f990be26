#include "core/GameDataAssetConfigFile.h"
#include "engine/assets/Templates.h"
#include "engine/base/Files.h"
#include "engine/base/Log.h"
#include "engine/driver/ContentCheck.h"
#include "tables/ItemConfig.h"
#include "tables/ItemConfigLoader.h"

namespace seaside {

namespace {

// The keys under which goods, prices and prizes name their items.
bool NamesAnItem(std::string_view key) {
  return key == "item_id" || key == "itemId" || key == "itemid" || key == "_itemId" || key == "_get_item_id" || key == "id";
}

void CheckItems(const Json& value, const std::string& file) {
  if (value.IsArray())
    for (const Json& entry : value.Items()) CheckItems(entry, file);
  if (!value.IsObject()) return;
  for (const auto& [key, member] : value.Members()) {
    if (NamesAnItem(key) && member.IsText() && !ItemConfig::GetData(member.AsText()))
      Log::Warning(file + ": there is no item \"" + member.AsText() + "\"");
    CheckItems(member, file);
  }
}

const ContentCheck check("goods", [] {
  LOAD
  for (const char* place : {"templates/economy", "texts/stalls", "cloud"})
    for (const auto& file : std::filesystem::directory_iterator(Files::Content() / place))
      CheckItems(Json::Parse(Files::Read(file.path())), file.path().filename().string());
});

}  // namespace

}  // namespace seaside
