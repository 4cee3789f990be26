#pragma once
#include "core/save/ArchiveInterface.h"
#include "engine/base/OrderedMap.h"

#include <string>
#include <string_view>
#include <vector>

namespace seaside {

// How an item is made, and what breaking it down can return. The id is the item's.
struct ItemMakeInfo {
  enum MakeItemType { Tool, Furniture, Material };
  struct NeedItemInfo {
    std::string needItemId;
    int needItemNum = 0;
  };

  std::string _id;
  std::string _need_skill = "null";
  std::vector<NeedItemInfo> _allNeedItems;  // for one unit
  MakeItemType _makeItemType = Tool;
  bool _oriented = false;  // known from the start of a game

  bool NeedsSkill() const { return _need_skill != "null"; }
};

// Knows all craftable items and which of them the player has learned, and does the work at the desk.
class ItemMakeConfigManager : public ArchiveInterface {
 public:
  static constexpr int kMakeEnergy = 5, kBreakDownEnergy = 20;  // for one unit

  void ReparseItemMakeInfo(const std::vector<std::string>& assets);
  void OnGameStart();  // clears what the last game's player had learned

  const ItemMakeInfo* GetItemMakeInfo(std::string_view id) const { return _allItemMakeDict.Find(id); }
  void AddPlayerLearnItem(std::string_view id);              // shows a message if the item is new
  std::vector<const ItemMakeInfo*> GetMakeInfoList() const;  // in the order in which they were learned

  int MostToMake(std::string_view id) const;  // for which strength and materials last

  // If making so many is impossible, these return false and tell the player why.
  bool CanMake(std::string_view id, int count) const;
  // MakeItem takes the materials at once and gives the items after a moment. The caller of BreakDownItem
  // removes the item.
  bool MakeItem(std::string_view id, int count);
  bool BreakDownItem(std::string_view id);

  Json ArchiveSave() override;
  void ArchiveLoad(const Json& json) override;

 private:
  bool HasLearned(std::string_view id) const;

  OrderedMap<std::string, ItemMakeInfo> _allItemMakeDict;
  std::vector<std::string> _playerLearnedItems;
};

}  // namespace seaside
