/*
 * Times reading the game's tables: the items alone, and all fixed content with a new
 * GameDataManager for each call.
 */
#include "Bench.h"
#include "Town.h"
#include "core/GameDataManager.h"
#include "core/TotalGameManager.h"
#include "tables/ItemConfig.h"

namespace seaside {
namespace {

const Bench items{"tables: all items read", "ms", 3, [] { return Milliseconds(&ItemConfig::Init, 20); }};

const Bench everything{"tables: all fixed content read", "ms", 100, [] {
                         const GameDataAssetConfigFile config = [] {
                           // Lives only until the config is returned, so no town is left when the
                           // timing starts.
                           const Town town;
                           return TotalGameManager::instance->GamedataAssetConfigFile();
                         }();
                         return Milliseconds([&] { GameDataManager().Init(config); }, 20);
                       }};

}  // namespace
}  // namespace seaside
