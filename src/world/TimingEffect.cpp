/*
 * Counts down after PlayEffect and hands its host object to the resource manager once _setTime has
 * passed. Calling PlayEffect again starts the count anew.
 */
#include "world/TimingEffect.h"

#include "core/ResourceManager.h"
#include "core/TotalGameManager.h"
#include "engine/scene/Fields.h"
#include "engine/time/Time.h"

namespace seaside {

namespace {
const ComponentType type = ComponentType::Of<TimingEffect>("TimingEffect");
}

void TimingEffect::PlayEffect() {
  _isPlaying = true;
  _thisTime = 0;
}

void TimingEffect::OnFrame() {
  if (!_isPlaying) return;
  _thisTime += Time::instance().Frame();
  if (_thisTime < _setTime) return;
  // Cleared first, so that a later frame can't hand over the host twice.
  _isPlaying = false;
  TotalGameManager::instance->RscMgr().DestoryInstanceObj(Host());
}

void TimingEffect::Describe(Fields& fields) { fields("_setTime", _setTime); }

}  // namespace seaside
