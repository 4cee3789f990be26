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
  // False if the shape is flat, too small to touch anything, or contains invalid numbers.
  bool IsSound() const;
  Box Bounds() const;
  bool Contains(Vec2 point) const;
  Vec2 ClosestPoint(Vec2 point) const;
  // The distance between two pieces; below 0 they overlap. It is exact only near 0,
  // and below `enough`.
  float GapTo(const Convex& other, float enough = INFINITY) const;

 private:
  // The largest distance of the other piece from one of this piece's sides.
  float GapAtSides(const Convex& other, float enough = INFINITY) const;
};

// Divides a simple polygon into a few convex pieces. Empty if the polygon has no area.
std::vector<Convex> SplitPolygon(std::vector<Vec2> points);

}  // namespace seaside
