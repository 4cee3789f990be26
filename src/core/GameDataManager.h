/*
 * Holds six content managers behind shared pointers and hands them out by reference; Init creates
 * them, so it has to run before any getter is called.
 */
#pragma once
#include <memory>

namespace seaside {

// Names are enough here, so including this header doesn't pull in the managers' own.
class BookDataManager;
class DialogContentManager;
class FishConfigManager;
class ItemMakeConfigManager;
class OtherDataManager;
class RecipeManager;
struct GameDataAssetConfigFile;

// Loads the game's fixed content once, when the program starts, and owns the managers that read it.
class GameDataManager {
 public:
  void Init(const GameDataAssetConfigFile& config);

  OtherDataManager& OtherDataMgr() const { return *_otherDataManager; }
  BookDataManager& BookDataMgr() const { return *_bookDataManager; }
  DialogContentManager& DialogContentMgr() const { return *_dialogContentManager; }
  ItemMakeConfigManager& ItemMakeConfigMgr() const { return *_itemMakeConfigManager; }
  RecipeManager& RecipeMgr() const { return *_recipeManager; }
  FishConfigManager& FishConfigMgr() const { return *_fishConfigManager; }

 private:
  // A shared_ptr remembers how to delete its object, so it works with types that are only declared
  // here; unique_ptr would need a destructor in the .cpp.
  std::shared_ptr<OtherDataManager> _otherDataManager;
  std::shared_ptr<BookDataManager> _bookDataManager;
  std::shared_ptr<DialogContentManager> _dialogContentManager;
  std::shared_ptr<ItemMakeConfigManager> _itemMakeConfigManager;
  std::shared_ptr<RecipeManager> _recipeManager;
  std::shared_ptr<FishConfigManager> _fishConfigManager;
};

}  // namespace seaside
