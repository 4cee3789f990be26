/*
 * Runs a timer on a pooled object and returns the object when _setTime has passed. PlayAt fetches
 * an object, places it and starts the timer; it gives null if there is no object.
 */
#include "world/effects/TimingEffect.h"

#include "core/Game.h"
#include "core/resources/ResourceManager.h"
#include "engine/scene/Fields.h"
#include "engine/time/Time.h"

namespace seaside {

REGISTER_COMPONENT(TimingEffect);

Ref<Object> TimingEffect::PlayAt(std::string_view templateId, Vec3 position) {
  const Ref<Object> effect = Resources().InstanceObj(templateId);
  if (!effect) return nullptr;
  effect->SetPosition(position);
  effect->Get<TimingEffect>()->PlayEffect();
  return effect;
}

void TimingEffect::PlayEffect() {
  _isPlaying = true;
  // A reused object would otherwise keep its old time and end too early.
  _thisTime = 0;
}

void TimingEffect::OnFrame() {
  if (!_isPlaying) return;
  _thisTime += Time::instance().Frame();
  if (_thisTime < _setTime) return;
  _isPlaying = false;
  Resources().DestoryInstanceObj(Host());
}

void TimingEffect::Describe(Fields& fields) { FIELDS(_setTime); }

}  // namespace seaside
