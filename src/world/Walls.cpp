/*
 * Shortens a horizontal movement so that a body stops just before a wall.
 */
#include "world/Walls.h"

#include "engine/physics/Physics.h"

#include <algorithm>
#include <cmath>

namespace seaside {

float FreeWay(const Box& body, float way, const Box& obstacle) {
  constexpr float kGap = 0.01f, kRounding = 0.001f;
  const float ahead = obstacle.Center().x - body.Center().x;
  if (ahead * way <= 0) return way;
  const float gap = (way > 0 ? obstacle.min.x - body.max.x : body.min.x - obstacle.max.x) - kGap;
  // With a gap of 0.5 less kGap, a way of -2 becomes -0.49; tiny or negative gaps give 0.
  return std::copysign(gap < kRounding ? 0 : std::min(gap, std::abs(way)), way);
}

float FreeWay(const Box& body, float way) {
  static const LayerMask walls = Layers::Mask({"Wall"});
  const Vec2 front{(way < 0 ? body.min.x : body.max.x) + way / 2, body.Center().y};
  // The box reaches 0.01 beyond the movement's end, which covers kGap. Each wall can only shorten
  // the way.
  for (const Ref<Collider>& wall :
       Physics::instance().InBox(front, {std::abs(way) + 0.02f, body.Size().y}, 0, walls))
    way = FreeWay(body, way, wall->Bounds());
  return way;
}

}  // namespace seaside
