/*
 * Spawns effects at random moments around an object and lets moving effects drift at their own
 * pace. EffectGenerator places what it creates below its own object, while MovingEffect leaves its
 * timing to TimingEffect.
 */
#include "world/effects/EffectGenerator.h"

#include "core/Game.h"
#include "core/resources/ResourceManager.h"
#include "engine/base/Random.h"
#include "engine/scene/Fields.h"
#include "engine/time/Time.h"

namespace seaside {

REGISTER_COMPONENT(MovingEffect);
REGISTER_COMPONENT(EffectGenerator);

void MovingEffect::OnEnable() {
  // Drawn anew each time it is enabled: a range of 0.2 gives between 0.8 and 1.2 times move_speed.
  _pace = Random::Real(1 - _wave_range, 1 + _wave_range);
  PlayEffect();
}

void MovingEffect::OnFrame() {
  Host().SetPosition(Host().Position() + move_speed * (_pace * Time::instance().Frame()));
  TimingEffect::OnFrame();
}

void MovingEffect::Describe(Fields& fields) {
  TimingEffect::Describe(fields);
  FIELDS(move_speed, _wave_range);
}

void EffectGenerator::OnFrame() {
  _accGenTime += Time::instance().Frame();
  // The limit is drawn again in each frame, so pauses tend towards the shorter end.
  if (_genObjIdList.empty() || _accGenTime <= Random::Real(_genDurTime.x, _genDurTime.y)) return;
  _accGenTime = 0;
  const std::string& id =
      _genObjIdList[static_cast<size_t>(Random::Int(0, static_cast<int>(_genObjIdList.size())))];
  if (const Ref<Object> effect = Resources().InstanceObj(id, Host()))
    effect->SetLocalPosition(
        {Random::Real(-0.5f, 0.5f) * _genSize.x, Random::Real(-0.5f, 0.5f) * _genSize.y, 0});
}

void EffectGenerator::Describe(Fields& fields) { FIELDS(_genDurTime, _genObjIdList, _genSize); }

}  // namespace seaside
