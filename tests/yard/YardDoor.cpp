/*
 * Counts the walkers inside the door's trigger and plays a sound when the door changes between
 * open and closed.
 */
#include "yard/YardDoor.h"

#include "engine/audio/AudioSource.h"
#include "engine/physics/Collider.h"
#include "engine/scene/Fields.h"
#include "yard/YardWalker.h"

namespace seaside {

REGISTER_COMPONENT(YardDoor);

void YardDoor::Describe(Fields& fields) {
  fields.Read("isOpen", [this] { return IsOpen(); });
}

void YardDoor::OnTriggerEnter(Collider&, Collider& other) {
  // Only the first to enter opens it; the count rises before Swing asks IsOpen, which picks the
  // sound.
  if (other.Host().Get<YardWalker>() && _visitors++ == 0) Swing();
}
void YardDoor::OnTriggerExit(Collider&, Collider& other) {
  if (other.Host().Get<YardWalker>() && --_visitors == 0) Swing();
}

void YardDoor::Swing() {
  Host().Get<AudioSource>()->PlayOnce(Sounds::instance().Get(IsOpen() ? "door_open" : "door_close"), 0.5f);
}

}  // namespace seaside
