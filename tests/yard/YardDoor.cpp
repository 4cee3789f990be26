#include "yard/YardDoor.h"

#include "engine/audio/AudioSource.h"
#include "engine/physics/Collider.h"
#include "engine/scene/Fields.h"
#include "yard/YardWalker.h"

namespace seaside {

REGISTER_COMPONENT(YardDoor);

void YardDoor::Describe(Fields& fields) {
  fields("closed", _closed);
  fields("open", _open);
  fields.Read("isOpen", [this] { return IsOpen(); });
}

void YardDoor::OnTriggerEnter(Collider&, Collider& other) {
  if (other.Host().Get<YardWalker>() && _visitors++ == 0) Show();
}
void YardDoor::OnTriggerExit(Collider&, Collider& other) {
  if (other.Host().Get<YardWalker>() && --_visitors == 0) Show();
}

void YardDoor::Show() {
  _closed->SetActive(!IsOpen());
  _open->SetActive(IsOpen());
  if (const Ref<AudioSource> voice = Host().Get<AudioSource>())
    voice->PlayOnce(Sounds::instance().Get(IsOpen() ? "door_open" : "door_close"), 0.5f);
}

}  // namespace seaside
