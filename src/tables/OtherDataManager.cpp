/*
 * Fills the manager's two lists of amounts from one text asset.
 */
#include "tables/OtherDataManager.h"

#include "core/GameDataAssetConfigFile.h"
#include "engine/base/Log.h"

namespace seaside {

void OtherDataManager::Init(const std::string& asset) {
  Guarded(
      [&] {
        const Json config = GameDataAssetConfigFile::LoadTextAsset(asset).At("config");
        // Values are appended one by one, so those read before a fault stay, and a second Init
        // would add to them.
        for (const Json& value : config.At("get_money_val_list").Items())
          dirtExpGetMoneyArr.push_back(value.AsInt());
        for (const Json& value : config.At("use_money_val_list").Items())
          dirtExpUseMoneyArr.push_back(value.AsInt());
      },
      [&] { return asset; });
}

}  // namespace seaside
