/*
 * Finds the function stored for an item's id and runs it; an id without one ends in a log entry
 * and false.
 */
#include "items/ItemUseManager.h"

#include "engine/base/Log.h"
#include "items/BegItem.h"

namespace seaside {

void ItemUseManager::Init() {}

// Null means that no function is stored.
ItemUseFunc ItemUseManager::GetUseFunc(std::string_view itemId) const {
  const ItemUseFunc* func = _itemFunDict.Find(itemId);
  return func ? *func : nullptr;
}

bool ItemUseManager::UseItem(Ref<PawnController> user, const std::shared_ptr<BegItem>& item) const {
  if (const ItemUseFunc use = GetUseFunc(item->itemId)) return use(user, item);
  Log::Error("dont contains itemid func : " + item->itemId);
  return false;
}

}  // namespace seaside
