#pragma once
#include "engine/scene/Component.h"
#include "world/WorldRect.h"

#include <vector>

namespace seaside {

enum class PlaceItemColliderType { FORBIDDEN_, WALL_, NORMAL_, NORMAL_NO_TOP_, FARM_EDGE, ITEM_WALL };
std::vector<const char*> NamesOf(PlaceItemColliderType);

// The area that a thing covers, and on which other things can stand. The BoxCollider on the same object gives
// its size.
class PlaceItemCollider : public Component {
 public:
  PlaceItemColliderType _picType = PlaceItemColliderType::FORBIDDEN_;
  bool _toParent = false;  // things that are put on it stand on the thing below its owner instead

  WorldRect GetRect() const;
  void Describe(Fields& fields) override;
};

}  // namespace seaside
