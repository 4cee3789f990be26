/*
 * Scales a circle by a draw strength held between 0 and 1, and turns an arrow towards the stored
 * target. A Pawn must sit above the host, because its side decides how both are mirrored.
 */
#include "characters/PeopleAccForceCircle.h"

#include "characters/Pawn.h"
#include "engine/base/Numbers.h"
#include "engine/scene/Fields.h"

#include <cmath>
#include <numbers>

namespace seaside {

namespace {

REGISTER_COMPONENT(PeopleAccForceCircle);

// From straight up, clockwise.
float DegreesFromUp(Vec2 direction) {
  const float length = Length(direction);
  if (length < 1e-15f) return 0;
  // Clamped because rounding can push the ratio just past 1, where acos gives NaN. (1, 0) gives 90
  // and (-1, 0) gives -90.
  const float degrees =
      std::acos(std::clamp(direction.y / length, -1.f, 1.f)) * 180 / std::numbers::pi_v<float>;
  return direction.x < 0 ? -degrees : degrees;
}

}  // namespace

void PeopleAccForceCircle::SetThisVal(float val) {
  _this_val = Clamp01(val);
  _circle_obj->SetLocalScale({_circle_size_max * _this_val, _circle_size_max * _this_val});
}

void PeopleAccForceCircle::SetTargetDirection(Vec3 direction) {
  _target_direction = direction;
  const float degrees = DegreesFromUp({direction.x, direction.y});
  const bool isLeft = Host().GetAbove<Pawn>()->IsLeft();
  Host().SetLocalScale({isLeft ? -1.f : 1.f, Host().LocalScale().y});
  // A target on the side away from the pawn leaves the arrow upright.
  const bool isBehind = isLeft ? degrees > 0 : degrees < 0;
  _arrow_obj->SetLocalRotation(isBehind ? 0 : degrees);
}

void PeopleAccForceCircle::Describe(Fields& fields) { FIELDS(_circle_obj, _arrow_obj, _circle_size_max); }

}  // namespace seaside
