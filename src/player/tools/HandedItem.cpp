/*
 * Attaches an object to a hand slot in its stored pose, and lets that pose be tuned by hand and
 * saved back into the fields.
 */
#include "player/tools/HandedItem.h"

#include "engine/scene/Fields.h"

#include <cmath>

namespace seaside {

REGISTER_COMPONENT(HandedItem);

// The order must match the enum HandItemLocation.
std::vector<const char*> NamesOf(HandedItem::HandItemLocation) {
  return {"RIGHT_HAND_", "LEFT_HAND_", "BODY_HAND_", "FACE_HAND_"};
}

void HandedItem::OnHand(Ref<Object> root, Ref<PawnController>) {
  Host().SetParent(root, Keep::Local);
  Host().SetLayerBelow(root->Layer());
  Host().SetLocalPosition(hand_local_pos);
  Host().SetLocalScale({1, 1});
  Host().SetLocalRotation(hand_local_rot);
}

// Lets go of the stack, so that a pooled object doesn't keep it alive.
void HandedItem::InPool() { _begItem = nullptr; }

void HandedItem::Describe(Fields& fields) {
  FIELDS(_handItemLocation, hand_local_pos, hand_local_rot, _pose);
  // For trying out how the item is held
  fields.Call("SaveHandInfo", [this] {
    hand_local_pos = Host().LocalPosition();
    // Brings the angle into 0 to 360: -390 becomes -30, then 330.
    hand_local_rot = std::fmod(std::fmod(Host().LocalRotation(), 360.f) + 360, 360.f);
  });
  fields.Call("TestUseHandInfo", [this] {
    Host().SetLocalPosition(hand_local_pos);
    Host().SetLocalRotation(hand_local_rot);
  });
}

}  // namespace seaside
