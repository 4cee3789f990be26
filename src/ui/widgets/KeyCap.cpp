#include "ui/widgets/KeyCap.h"

#include "engine/scene/Fields.h"
#include "engine/scene/Object.h"
#include "engine/scene/World.h"
#include "engine/ui/Groups.h"

#include <utility>

namespace seaside {

namespace {

REGISTER_COMPONENT(KeyCap);
bool areCapsShown = true;

}  // namespace

bool KeyCap::AreShown() { return areCapsShown; }

void KeyCap::SetAreShown(bool areShown) {
  if (std::exchange(areCapsShown, areShown) == areShown) return;
  for (const Ref<KeyCap>& cap : World::instance().All<KeyCap>()) cap->OnEnable();
}

void KeyCap::OnEnable() { Host().Get<AlphaGroup>()->SetAlpha(areCapsShown != _isForFingers ? 1 : 0); }

void KeyCap::Describe(Fields& fields) { FIELDS(_isForFingers); }

}  // namespace seaside
