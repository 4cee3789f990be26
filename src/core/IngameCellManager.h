#pragma once
#include "engine/scene/Object.h"

#include <string>
#include <unordered_map>
#include <vector>

namespace seaside {

class AH_Message;
class PlantItem;

// Files the things of a game by where they stand, in cells of one unit, so that nobody has to search all
// scenes. A thing stays in the cell where it was filed.
class IngameCellManager {
 public:
  class CellGroup {
   public:
    bool ContainsItem(const Ref<Object>& item) const;
    void onAddItem(const Ref<Object>& item);
    void onRemoveItem(const Ref<Object>& item);

    std::vector<Ref<Object>> _allGameObjList;
    std::vector<Ref<PlantItem>> _allPlantItemList;
  };

  // Parts are cut toward zero, so the cells around 0 are twice as wide as the others.
  std::string GetCellKey(const Ref<Object>& item) const;
  std::string GetCellKey(float x, float y) const;
  Vec2 GetCellVectorKey(const Ref<Object>& item) const;
  // None where nothing was ever filed. Holds until the end of the game.
  CellGroup* GetCellGroup(const std::string& key);

  bool CheckHasItem(const Ref<Object>& item);
  void CheckAndAddItem(const Ref<Object>& item);
  void CheckAndRemoveItem(const Ref<Object>& item);

  void OnGameStart();
  void InitAllSceneItemsCells();
  void onAddItem(const AH_Message& message);
  void onRemoveItem(const AH_Message& message);

 private:
  std::unordered_map<std::string, CellGroup> _allCellDict;
};

}  // namespace seaside
