#pragma once
#include "core/Singleton.h"

#include <memory>

namespace seaside {

class BegItem;
class SceneItem;

// Lets the player put things into the world and move them about.
class PlaceItemManager : public SingletonManager<PlaceItemManager> {
 public:
  bool PlayerBeginPlaceItem(const std::shared_ptr<BegItem>&, bool canCancel) { return false; }
  void PlayerBeginMovingItem(Ref<SceneItem>) {}
  bool IsPlayerIsPlacingItem() const { return false; }
  bool IsPlayerMovingItem() const { return false; }
  void ForceCancelPlaceItem() {}
  void ForceCancelMoveItem() {}  // it goes back to where it was
};

}  // namespace seaside
