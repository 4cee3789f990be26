/*
 * Fills the content tables and builds the managers around them, in one fixed sequence. Four
 * managers read their own files first; then come the tables, the buff, manner and task code, and
 * the files with extra rows. Recipes and fish are last, when the tables are complete. The config
 * gives the names of the files. Exceptions aren't caught here, so one of them leaves the content
 * half loaded.
 */
#include "core/GameDataManager.h"

#include "characters/buffs/Buffs.h"
#include "core/GameDataAssetConfigFile.h"
#include "dialog/DialogContentManager.h"
#include "items/ItemMakeConfigManager.h"
#include "items/RecipeManager.h"
#include "items/use/BookDataManager.h"
#include "social/MannerFunc.h"
#include "tables/AnimalHappyConfig.h"
#include "tables/BuffConfig.h"
#include "tables/CardBuffConfig.h"
#include "tables/CardConfig.h"
#include "tables/EventConfig.h"
#include "tables/FishConfigManager.h"
#include "tables/FoodTagConfig.h"
#include "tables/IdeaConfig.h"
#include "tables/ItemConfig.h"
#include "tables/ItemConfigLoader.h"
#include "tables/ItemTagConfig.h"
#include "tables/LandmarkConfig.h"
#include "tables/LanguageConfig.h"
#include "tables/LanguageConfigLoader.h"
#include "tables/LevelExpConfig.h"
#include "tables/OtherDataManager.h"
#include "tables/PanelInfoConfig.h"
#include "tables/PeopleCharacterConfig.h"
#include "tables/PeopleLookConfig.h"
#include "tables/PeopleMannerConfig.h"
#include "tables/PropertyConfig.h"
#include "tables/RecipeConfig.h"
#include "tables/SkillConfig.h"
#include "tables/StaticDialogConfig.h"
#include "tables/SurpriseBoxConfig.h"
#include "tables/TipConfig.h"
#include "tables/TitleConfig.h"
#include "tables/WordConfig.h"
#include "tasks/PawnTaskGroup.h"
#include "tasks/TaskConfig.h"

namespace seaside {

void GameDataManager::Init(const GameDataAssetConfigFile& config) {
  // Each manager is stored before it is initialized, so its getter already works while it reads
  // its files.
  _otherDataManager = std::make_shared<OtherDataManager>();
  _otherDataManager->Init(config._dirt_exp_money_config_asset);
  _bookDataManager = std::make_shared<BookDataManager>();
  _bookDataManager->Init(config._book_assets);
  _dialogContentManager = std::make_shared<DialogContentManager>();
  _dialogContentManager->Init(config._add_character_dialog_file_list);
  _itemMakeConfigManager = std::make_shared<ItemMakeConfigManager>();
  _itemMakeConfigManager->ReparseItemMakeInfo(config._make_item_config_assets);

  // The tables are static, so this class holds nothing of them. They must be set up before the
  // loaders below, which change them.
  LanguageConfig::Init();
  PanelInfoConfig::Init();
  BuffConfig::Init();
  ItemConfig::Init();
  LevelExpConfig::Init();
  StaticDialogConfig::Init();
  FoodTagConfig::Init();
  RecipeConfig::Init();
  ItemTagConfig::Init();
  WordConfig::Init();
  CardBuffConfig::Init();
  CardConfig::Init();
  PropertyConfig::Init();
  EventConfig::Init();
  LandmarkConfig::Init();
  SkillConfig::Init();
  PeopleCharacterConfig::Init();
  PeopleLookConfig::Init();
  PeopleMannerConfig::Init();
  TaskConfig::Init();
  TitleConfig::Init();
  IdeaConfig::Init();
  AnimalHappyConfig::Init();
  SurpriseBoxConfig::Init();
  TipConfig::Init();

  // Runs once the tables have their own rows but before the extra files are loaded, so the rows
  // added below aren't there yet.
  Buffs::RunOnStart();
  Buffs::Init();
  MannerFunc::Init();
  PawnTaskGroup::Init();

  // These files add rows to the tables, or replace some.
  ItemConfigLoader::LoadAllItemConfigsSync(config._add_item_config_jsonfile_list);
  LanguageConfigLoader::LoadAllLanguageConfigsSync(config._add_language_config_jsonfile_list);

  _recipeManager = std::make_shared<RecipeManager>();
  // Runs after the extra items and texts were loaded, so it meets the final tables.
  _recipeManager->ReparseRecipeTranslationData();
  _recipeManager->ReparseBuildingRecipeData(config._building_recipe_config_asset);
  _fishConfigManager = std::make_shared<FishConfigManager>();
  _fishConfigManager->LoadConfig(config._fish_tank_config);
}

}  // namespace seaside
