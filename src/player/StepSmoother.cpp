/*
 * Draws the object behind its parent by the part of the last step that hasn't elapsed yet,
 * starting from its own position at wake.
 */
#include "player/StepSmoother.h"

#include "engine/base/Numbers.h"
#include "engine/scene/Object.h"
#include "engine/time/Time.h"

namespace seaside {

namespace {
REGISTER_COMPONENT(StepSmoother);
constexpr float kLeap = 1;  // in units; longer steps are jumps to another position and aren't smoothed
}  // namespace

void StepSmoother::OnWake() {
  _home = Host().LocalPosition();
  _before = Host().Parent()->Position();
}

void StepSmoother::OnFixedStep() {
  _before = Host().Parent()->Position();
  _stepTime = Time::instance().Now();
}

void StepSmoother::OnLateFrame() {
  const float share = Clamp01(static_cast<float>((Time::instance().Now() - _stepTime) / Time::kStep));
  const Object& parent = *Host().Parent();
  // If the parent went from 0 to 0.4 and a quarter of the step has elapsed, `back` is -0.3 and the
  // picture stands at 0.1.
  Vec2 back = (_before - Vec2(parent.Position())) * (1 - share);
  if (Length(back) > kLeap) back = {};
  const Vec3 place = _home + Vec3(parent.ToLocal(Vec2(parent.Position()) + back));
  if (place != Host().LocalPosition()) Host().SetLocalPosition(place);
}

}  // namespace seaside
