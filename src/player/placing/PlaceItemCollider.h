#pragma once
#include "engine/scene/Component.h"
#include "world/WorldRect.h"

#include <vector>

namespace seaside {

enum class PlaceItemColliderType { FORBIDDEN_, WALL_, NORMAL_, NORMAL_NO_TOP_, FARM_EDGE, ITEM_WALL };
std::vector<const char*> NamesOf(PlaceItemColliderType);

// What a thing covers, and where others may stand on it. Its size is the BoxCollider on the same object.
class PlaceItemCollider : public Component {
 public:
  PlaceItemColliderType _picType = PlaceItemColliderType::FORBIDDEN_;
  bool _toParent = false;  // what is put on it stands on the thing below its owner instead

  WorldRect GetRect() const;
  void Describe(Fields& fields) override;
};

}  // namespace seaside
