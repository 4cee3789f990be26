#pragma once
#include "engine/scene/Object.h"

#include <string>
#include <unordered_map>
#include <vector>

namespace seaside {

class AH_Message;
class PlantItem;

// Finds the things near a point without a search through all scenes: things are sorted into cells of one
// unit. A thing stays in the cell where it was added until CheckAndMoveItem.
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

  // The coordinates are cut toward zero, so the cells around 0 are twice as wide as the others.
  std::string GetCellKey(const Ref<Object>& item) const;
  std::string GetCellKey(float x, float y) const;
  Vec2 GetCellVectorKey(const Ref<Object>& item) const;
  // Returns null for a cell to which nothing was ever added. The pointer is valid until the end of the game.
  CellGroup* GetCellGroup(const std::string& key);

  bool CheckHasItem(const Ref<Object>& item);
  void CheckAndAddItem(const Ref<Object>& item);
  void CheckAndRemoveItem(const Ref<Object>& item);
  void CheckAndMoveItem(const Ref<Object>& item);

  void OnGameStart();
  void InitAllSceneItemsCells();
  void onAddItem(const AH_Message& message);
  void onRemoveItem(const AH_Message& message);

 private:
  std::unordered_map<std::string, CellGroup> _allCellDict;
};

}  // namespace seaside
