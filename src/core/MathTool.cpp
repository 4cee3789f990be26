/*
 * Stateless helpers for vectors, ranges and bounds.
 */
#include "core/MathTool.h"

#include "engine/physics/Collider.h"

namespace seaside {

// Multiplies in 64 bits, since 100000 * 100000 would overflow an int; large products are rounded
// to float.
Vec3 MathTool::Mul(Vec3Int a, Vec3Int b) {
  const auto part = [](int x, int y) { return static_cast<float>(int64_t{x} * y); };
  return {part(a.x, b.x), part(a.y, b.y), part(a.z, b.z)};
}

bool MathTool::IsNear(Vec2 a, Vec2 b, float allowance) {
  return std::abs(a.y - b.y) < 3 && std::abs(a.x - b.x) < allowance + 1;
}

// With a limit of 5 or -5, a value of -8 becomes -5.
float MathTool::TwoSideMin(float value, float limit) {
  return std::clamp(value, -std::abs(limit), std::abs(limit));
}

// Compares the bounding boxes, not the exact shapes.
bool MathTool::ColliderAContainesColliderB(const Collider& a, const Collider& b) {
  const Box outer = a.Bounds(), inner = b.Bounds();
  return outer.Contains(inner.min) && outer.Contains(inner.max);
}

}  // namespace seaside
