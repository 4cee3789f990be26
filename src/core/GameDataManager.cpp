#include "core/GameDataManager.h"

#include "core/GameDataAssetConfigFile.h"
#include "dialog/DialogContentManager.h"
#include "items/BookDataManager.h"
#include "items/ItemMakeConfigManager.h"
#include "items/RecipeManager.h"
#include "minigames/CardBuffFuncGroup.h"
#include "minigames/CardFuncGroup.h"
#include "social/MannerFunc.h"
#include "tables/ItemConfig.h"
#include "tables/ItemConfigLoader.h"
#include "tables/LanguageConfig.h"
#include "tables/PanelInfoConfig.h"
#include "tasks/PawnTaskGroup.h"

namespace seaside {

void GameDataManager::Init(const GameDataAssetConfigFile& config) {
  _bookDataManager = std::make_shared<BookDataManager>();
  _bookDataManager->Init(config._book_assets);
  _dialogContentManager = std::make_shared<DialogContentManager>();
  _dialogContentManager->Init();
  _itemMakeConfigManager = std::make_shared<ItemMakeConfigManager>();
  _itemMakeConfigManager->ReparseItemMakeInfo(config._make_item_config_assets);

  LanguageConfig::Init();
  PanelInfoConfig::Init();
  ItemConfig::Init();

  CardFuncGroup::Init();
  CardBuffFuncGroup::Init();
  MannerFunc::Init();
  PawnTaskGroup::Init();

  // They add to the tables, or replace rows there.
  ItemConfigLoader::LoadAllItemConfigsSync(config._add_item_config_jsonfile_list);

  _recipeManager = std::make_shared<RecipeManager>();
  _recipeManager->ReparseRecipeTranslationData();
  _recipeManager->ReparseBuildingRecipeData(config._building_recipe_config_asset);
}

}  // namespace seaside
