/*
 * Keeps an index from cells to the things in them, with a second list of just the plants in each
 * cell. After InitAllSceneItemsCells has filed the things already in the scenes, the four messages
 * from OnGameStart keep the index up to date. Additions and removals work out the cell from the
 * current position, so whoever moves a thing has to call CheckAndMoveItem. Things that are gone
 * are swept out only when GetCellGroup looks at their cell.
 */
#include "core/IngameCellManager.h"

#include "core/InGameManager.h"
#include "core/MESSAGE_TYPE.h"
#include "core/MessageDispatcher.h"
#include "engine/base/Lists.h"
#include "engine/base/Numbers.h"
#include "farm/PlantItem.h"
#include "world/BaseSceneManager.h"
#include "world/objects/SceneItem.h"

namespace seaside {

bool IngameCellManager::CellGroup::ContainsItem(const Ref<Object>& item) const {
  return Contains(_allGameObjList, item);
}

// A second add to the same cell changes nothing, which keeps both lists free of duplicates. Other
// cells aren't checked.
void IngameCellManager::CellGroup::onAddItem(const Ref<Object>& item) {
  if (ContainsItem(item)) return;
  _allGameObjList.push_back(item);
  if (const Ref<PlantItem> plant = item->Get<PlantItem>()) _allPlantItemList.push_back(plant);
}

// The plant list is touched only if the thing was really here.
void IngameCellManager::CellGroup::onRemoveItem(const Ref<Object>& item) {
  if (std::erase(_allGameObjList, item) > 0) std::erase(_allPlantItemList, item->Get<PlantItem>());
}

std::string IngameCellManager::GetCellKey(const Ref<Object>& item) const {
  return GetCellKey(item->Position().x, item->Position().y);
}

// The point (3.7, -0.4) gives "3_0". The underscore keeps 1, 23 apart from 12, 3.
std::string IngameCellManager::GetCellKey(float x, float y) const {
  return std::to_string(Truncate(x)) + "_" + std::to_string(Truncate(y));
}

Vec2 IngameCellManager::GetCellVectorKey(const Ref<Object>& item) const {
  return {std::trunc(item->Position().x), std::trunc(item->Position().y)};
}

// Clears dead references first, so callers needn't test for them right after the call.
IngameCellManager::CellGroup* IngameCellManager::GetCellGroup(const std::string& key) {
  const auto found = _allCellDict.find(key);
  if (found == _allCellDict.end()) return nullptr;
  CellGroup& group = found->second;
  const auto isGone = [](const auto& thing) { return !thing; };
  std::erase_if(group._allGameObjList, isGone);
  std::erase_if(group._allPlantItemList, isGone);
  return &group;
}

bool IngameCellManager::CheckHasItem(const Ref<Object>& item) {
  const CellGroup* group = item ? GetCellGroup(GetCellKey(item)) : nullptr;
  return group && group->ContainsItem(item);
}

void IngameCellManager::CheckAndAddItem(const Ref<Object>& item) {
  if (item) _allCellDict[GetCellKey(item)].onAddItem(item);
}

// Looks only in the cell of the current position; a thing filed elsewhere stays there.
void IngameCellManager::CheckAndRemoveItem(const Ref<Object>& item) {
  if (CheckHasItem(item)) GetCellGroup(GetCellKey(item))->onRemoveItem(item);
}

// The old position is no longer known, so every cell is searched. This costs more than an add or a
// remove.
void IngameCellManager::CheckAndMoveItem(const Ref<Object>& item) {
  for (auto& [key, group] : _allCellDict) group.onRemoveItem(item);
  CheckAndAddItem(item);
}

// The four listeners can share one name because names need to be unique only within a message
// type. The callbacks keep a bare this pointer, so this manager must live as long as they can be
// called.
void IngameCellManager::OnGameStart() {
  const auto listen = [this](const char* type, void (IngameCellManager::*listener)(const AH_Message&)) {
    InGameManager::instance->MsgDispatcher().AddListener(
        type, [this, listener](const AH_Message& message) { (this->*listener)(message); },
        "IngameCellManager", InGameManager::instance);
  };
  listen(MESSAGE_TYPE::ON_CREATE_LANDITEM, &IngameCellManager::onAddItem);
  listen(MESSAGE_TYPE::ON_PLACE_FINISHED, &IngameCellManager::onAddItem);
  listen(MESSAGE_TYPE::ON_LANDITEM_DEAD, &IngameCellManager::onRemoveItem);
  listen(MESSAGE_TYPE::ON_REMOVE_PLACED, &IngameCellManager::onRemoveItem);
}

void IngameCellManager::InitAllSceneItemsCells() {
  for (const Ref<BaseScene>& scene : BaseSceneManager::instance->AllSceneList())
    for (const Ref<SceneItem>& item : scene->_allSceneItems)
      if (item) CheckAndAddItem(item->Host());
}

void IngameCellManager::onAddItem(const AH_Message& message) {
  CheckAndAddItem(message.Param<Ref<Object>>(0));
}

void IngameCellManager::onRemoveItem(const AH_Message& message) {
  CheckAndRemoveItem(message.Param<Ref<Object>>(0));
}

}  // namespace seaside
