#pragma once
#include "engine/base/Vector.h"

#include <span>
#include <vector>

namespace seaside {

// A convex piece of a shape: one point (a circle), two (a line) or up to eight (a polygon,
// counter-clockwise).
struct Convex {
  static constexpr int kMostPoints = 8;

  Vec2 points[kMostPoints];
  int count = 0;
  float radius = 0;  // of a circle

  bool operator==(const Convex&) const = default;
  static Convex Of(std::span<const Vec2> points);
  static Convex Circle(Vec2 center, float radius);

  Convex Placed(const Affine& place) const;
  // False for what is flattened, too small to touch anything, or no number at all.
  bool IsSound() const;
  Box Bounds() const;
  bool Contains(Vec2 point) const;
  Vec2 ClosestPoint(Vec2 point) const;
  // The room between two pieces; below 0 they overlap. Exact enough near 0, which is where it matters.
  float GapTo(const Convex& other) const;

 private:
  // How far the other one stays outside the side of this one that keeps it off best.
  float GapAtSides(const Convex& other) const;
};

// Any simple polygon as few convex pieces; none for one without an area.
std::vector<Convex> SplitPolygon(std::vector<Vec2> points);

}  // namespace seaside
