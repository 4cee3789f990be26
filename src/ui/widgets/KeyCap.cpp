/*
 * Shows or hides key hints according to the input device in use. Renew watches for a change of
 * device, then refreshes the texts and has each cap it finds decide again through OnEnable.
 */
#include "ui/widgets/KeyCap.h"

#include "core/GText.h"
#include "engine/scene/Fields.h"
#include "engine/scene/Object.h"
#include "engine/scene/World.h"
#include "engine/ui/Groups.h"
#include "engine/ui/Label.h"

#include <utility>

namespace seaside {

REGISTER_COMPONENT(KeyCap);

bool KeyCap::AreShown() { return Input::instance().InUse() != Input::Device::Fingers; }

void KeyCap::Renew() {
  static Input::Device shownFor = Input::Device::Keys;
  // The exchange stores the present device and returns the last one, so the work below runs once
  // per change.
  if (std::exchange(shownFor, Input::instance().InUse()) == Input::instance().InUse()) return;
  GText::UpdateKeys();
  for (const Ref<KeyCap>& cap : World::instance().All<KeyCap>()) cap->OnEnable();
}

void KeyCap::OnEnable() {
  const Input& input = Input::instance();
  // Without an axis the device must match exactly; with one, any device but fingers will do,
  // provided it has a key.
  bool isShown = _axis.empty() ? input.InUse() == _device : AreShown();
  if (!_axis.empty()) {
    const std::string key = input.KeyFor(_axis);
    Host().GetBelow<Label>()->SetText(key);
    isShown = isShown && !key.empty();
  }
  Host().Get<AlphaGroup>()->SetAlpha(isShown ? 1 : 0);
}

void KeyCap::Describe(Fields& fields) { FIELDS(_device, _axis); }

}  // namespace seaside
