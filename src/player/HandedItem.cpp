/*
 * Attaches an item to the object that holds it. OnHand sets the parent first and then overwrites
 * position, scale and rotation, so the pose the item had before doesn't matter.
 */
#include "player/HandedItem.h"

#include "engine/scene/Fields.h"

namespace seaside {

namespace {
const ComponentType type = ComponentType::Of<HandedItem>("HandedItem");
}

// The argument has no name because only its type counts: it selects this overload.
std::vector<const char*> NamesOf(HandedItem::HandItemLocation) {
  return {"RIGHT_HAND_", "LEFT_HAND_", "BODY_HAND_", "FACE_HAND_"};
}

void HandedItem::OnHand(Ref<Object> root, Ref<PawnController>) {
  Host().SetParent(root, Keep::Local);
  Host().SetLocalPosition(hand_local_pos);
  Host().SetLocalScale({1, 1});
  Host().SetLocalRotation(hand_local_rot);
}

void HandedItem::InPool() { _begItem = nullptr; }

void HandedItem::Describe(Fields& fields) {
  fields("_handItemLocation", _handItemLocation);
  fields("hand_local_pos", hand_local_pos);
  fields("hand_local_rot", hand_local_rot);
}

}  // namespace seaside
