#pragma once
#include "core/save/ArchiveInterface.h"
#include "engine/base/OrderedMap.h"

#include <string>
#include <string_view>
#include <vector>

namespace seaside {

// How an item is made, and so what it can be broken down into. Its id is that of the item.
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
  bool _oriented = false;  // known from the start

  bool NeedsSkill() const { return _need_skill != "null"; }
};

// What can be crafted, what the player has learned to craft, and the work at the desk.
class ItemMakeConfigManager : public ArchiveInterface {
 public:
  static constexpr int kMakeEnergy = 5, kBreakDownEnergy = 20;  // for a unit

  void ReparseItemMakeInfo(const std::vector<std::string>& assets);
  void OnGameStart();  // each game learns for itself

  const ItemMakeInfo* GetItemMakeInfo(std::string_view id) const { return _allItemMakeDict.Find(id); }
  void AddPlayerLearnItem(std::string_view id);              // and tells the player, if it is new
  std::vector<const ItemMakeInfo*> GetMakeInfoList() const;  // in the order in which they were learned

  // The cost is paid at once, the result comes after a moment. False: the player is told why not.
  bool MakeItem(std::string_view id, int count);
  bool BreakDownItem(std::string_view id);  // the caller takes the item away

  Json ArchiveSave() override;
  void ArchiveLoad(const Json& json) override;

 private:
  bool HasLearned(std::string_view id) const;

  OrderedMap<std::string, ItemMakeInfo> _allItemMakeDict;
  std::vector<std::string> _playerLearnedItems;
};

}  // namespace seaside
