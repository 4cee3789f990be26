#pragma once
#include "core/IntVector.h"
#include "engine/base/Vector.h"

namespace seaside {

class Collider;

class MathTool {
 public:
  static Vec3 Mul(Vec3 a, Vec3 b) { return {a.x * b.x, a.y * b.y, a.z * b.z}; }
  static Vec3 Mul(Vec3Int a, Vec3Int b);
  static Vec2 Unit(Vec2 way) { return Length(way) < 1e-5f ? Vec2() : way * (1 / Length(way)); }
  static Box TranslateRect(const Box& rect, Vec2 offset) { return {rect.min + offset, rect.max + offset}; }
  // Whether two points are at nearly the same height and no further apart than the allowance.
  static bool IsNear(Vec2 a, Vec2 b, float allowance);
  static float TwoSideMin(float value, float limit);  // limits the value to -|limit| to |limit|
  static bool ColliderAContainesColliderB(const Collider& a, const Collider& b);
};

}  // namespace seaside
