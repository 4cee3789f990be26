/*
 * Loads the room that fish need and tanks offer from a JSON asset, and looks both up by item id.
 * LoadConfig fetches the asset and passes it to Read, which fills two lists with the same helper;
 * the getters search these lists from the front.
 */
#include "tables/FishConfigManager.h"

#include "core/GameDataAssetConfigFile.h"
#include "engine/base/Log.h"

#include <algorithm>

namespace seaside {

namespace {

template <class Entry>
void ReadEntries(const Json& config, const char* key, std::vector<Entry>& to) {
  // Each entry has a Guarded call of its own, whose second function describes it by list and
  // content. Both fields are read before push_back, so an entry that fails leaves nothing half
  // filled in the list.
  for (const Json& entry : config[key].Items())
    Guarded(
        [&] {
          to.push_back({entry.At("item_id").AsText(), entry.At("capacity").AsInt()});
        },
        [&] { return key + std::string(": ") + entry.Write(); });
}

template <class Entry>
const Entry* FindEntry(const std::vector<Entry>& entries, std::string_view item) {
  // The first entry with this id wins. The pointer leads into the vector, so it must not be kept
  // across another Read, which can move the entries.
  const auto found = std::ranges::find(entries, item, &Entry::item_id);
  return found == entries.end() ? nullptr : &*found;
}

}  // namespace

void FishConfigManager::LoadConfig(const std::string& asset) {
  Guarded([&] { Read(GameDataAssetConfigFile::LoadTextAsset(asset)); }, [&] { return asset; });
}

void FishConfigManager::Read(const Json& config) {
  ReadEntries(config, "fish_tank_config", _config.fish_tank_config);
  ReadEntries(config, "fish_config", _config.fish_config);
  Log::Info("Fish system config loaded successfully.");
}

const FishEntry* FishConfigManager::GetFishConfig(std::string_view item) const {
  return FindEntry(_config.fish_config, item);
}

const FishTankEntry* FishConfigManager::GetFishTankEntry(std::string_view item) const {
  return FindEntry(_config.fish_tank_config, item);
}

}  // namespace seaside
