/*
 * Gives the area that a thing covers, as a rectangle taken from its collider's bounds.
 */
#include "player/placing/PlaceItemCollider.h"

#include "engine/physics/Collider.h"
#include "engine/scene/Fields.h"

namespace seaside {

REGISTER_COMPONENT(PlaceItemCollider);

// In the order of the enum's values; a new value needs its name at the same place.
std::vector<const char*> NamesOf(PlaceItemColliderType) {
  return {"FORBIDDEN_", "WALL_", "NORMAL_", "NORMAL_NO_TOP_", "FARM_EDGE", "ITEM_WALL"};
}

WorldRect PlaceItemCollider::GetRect() const {
  const Ref<BoxCollider> collider = Host().Get<BoxCollider>();
  // Without a collider only the object's position is filled in.
  if (!collider) return {Host().Position().x, Host().Position().y};
  const Box box = collider->Bounds();
  return {box.min.x, box.min.y, box.Size().x, box.Size().y};
}

void PlaceItemCollider::Describe(Fields& fields) { FIELDS(_picType, _toParent); }

}  // namespace seaside
