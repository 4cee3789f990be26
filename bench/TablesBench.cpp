#include "Bench.h"
#include "core/GameDataAssetConfigFile.h"
#include "core/GameDataManager.h"
#include "tables/ItemConfig.h"

namespace seaside {
namespace {

const Bench items{"tables: all items read", "ms", 15, [] { return Milliseconds(&ItemConfig::Init, 20); }};

const Bench everything{"tables: all fixed content read", "ms", 100, [] {
                         GameDataAssetConfigFile config;
                         config._dirt_exp_money_config_asset = "dirt_exp_money";
                         config._fish_tank_config = "fish_tanks";
                         config._add_item_config_jsonfile_list = {"items_extra", "items_extra_midautumn"};
                         return Milliseconds([&] { GameDataManager().Init(config); }, 20);
                       }};

}  // namespace
}  // namespace seaside
