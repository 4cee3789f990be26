#pragma once
#include "core/Singleton.h"

namespace seaside {

class SceneItem;

// Lets the player put things into the world and move them about.
class PlaceItemManager : public SingletonManager<PlaceItemManager> {
 public:
  void PlayerBeginMovingItem(Ref<SceneItem>) {}
};

}  // namespace seaside
