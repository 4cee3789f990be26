/*
 * Stores small convex shapes in a fixed array and measures them, with the number of points
 * choosing between circle, line and polygon. SplitPolygon cuts an outline into counter-clockwise
 * pieces, and Placed carries a piece into another space without losing that order. Contains and
 * the outward normals in GapAtSides depend on it. The measuring methods don't check their shape,
 * so IsSound has to be asked first where a shape may be flat or invalid.
 */
#include "engine/physics/Convex.h"

#include <cfloat>

namespace seaside {

namespace {

constexpr float kLeastSize = 0.001f;  // thinner shapes touch nothing

float Dot(Vec2 a, Vec2 b) { return a.x * b.x + a.y * b.y; }
float Cross(Vec2 a, Vec2 b) { return a.x * b.y - a.y * b.x; }
bool IsFinite(Vec2 v) { return std::isfinite(v.x) && std::isfinite(v.y); }

// The sign tells the direction: positive for counter-clockwise points, negative for clockwise
// ones.
float Area(std::span<const Vec2> points) {
  float twice = 0;
  for (size_t i = 2; i < points.size(); ++i) twice += Cross(points[i - 1] - points[0], points[i] - points[0]);
  return twice / 2;
}

Vec2 ClosestOnLine(Vec2 from, Vec2 to, Vec2 point) {
  const Vec2 along = to - from;
  // `length` is squared, so the quotient is the share of the way. From (0, 0) to (4, 0), the point
  // (6, 3) gives 24 / 16 = 1.5, which is clamped to 1, the far end.
  const float length = Dot(along, along);
  if (length == 0) return from;
  return from + along * std::clamp(Dot(point - from, along) / length, 0.f, 1.f);
}

}  // namespace

Convex Convex::Of(std::span<const Vec2> points) {
  Convex piece;
  // Points after the eighth are dropped without notice, so longer outlines have to go through
  // SplitPolygon.
  piece.count = static_cast<int>(std::min<size_t>(points.size(), kMostPoints));
  std::copy_n(points.begin(), piece.count, piece.points);
  return piece;
}

Convex Convex::Circle(Vec2 center, float radius) {
  Convex piece;
  piece.points[0] = center;
  piece.count = 1;
  piece.radius = radius;
  return piece;
}

Convex Convex::Placed(const Affine& place) const {
  Convex placed;
  placed.count = count;
  // A mirroring transformation would turn the corners clockwise, so they are stored backwards. A
  // line keeps its order, which MakeFixtures needs to chain lines together.
  const bool isTurnedOver = count > 2 && place.Determinant() < 0;
  for (int i = 0; i < count; ++i) placed.points[isTurnedOver ? count - 1 - i : i] = place.Apply(points[i]);
  if (count == 1) placed.radius = radius * Length(Vec2{place.a, place.b});
  return placed;
}

bool Convex::IsSound() const {
  for (int i = 0; i < count; ++i)
    if (!IsFinite(points[i])) return false;
  if (count == 0) return false;
  if (count == 1) return std::isfinite(radius) && radius >= kLeastSize;
  float longest = 0;
  for (int i = 0; i < count; ++i) longest = std::max(longest, Length(points[(i + 1) % count] - points[i]));
  if (longest < kLeastSize) return false;
  // Compares with a triangle on the longest side that is kLeastSize high: a longest side of 4
  // needs an area of 0.002. Clockwise corners have a negative area and fail too.
  return count == 2 || Area({points, static_cast<size_t>(count)}) >= kLeastSize * longest / 2;
}

Box Convex::Bounds() const {
  Box bounds{points[0], points[0]};
  for (int i = 1; i < count; ++i) bounds.Include(points[i]);
  const Vec2 rim{radius, radius};
  return {bounds.min - rim, bounds.max + rim};
}

bool Convex::Contains(Vec2 point) const {
  if (count == 1) return Length(point - points[0]) <= radius;
  if (count == 2) return false;
  for (int i = 0; i < count; ++i)
    if (Cross(points[(i + 1) % count] - points[i], point - points[i]) < 0) return false;
  return true;
}

Vec2 Convex::ClosestPoint(Vec2 point) const {
  if (Contains(point)) return point;
  // Pulls the point onto the rim: for radius 2 around (0, 0), the point (6, 8) is 10 away and
  // becomes (1.2, 1.6).
  if (count == 1) return points[0] + (point - points[0]) * (radius / Length(point - points[0]));
  Vec2 closest;
  float least = FLT_MAX;
  for (int i = 0; i < (count == 2 ? 1 : count); ++i) {
    const Vec2 candidate = ClosestOnLine(points[i], points[(i + 1) % count], point);
    if (const float distance = Length(candidate - point); distance < least) {
      least = distance;
      closest = candidate;
    }
  }
  return closest;
}

// Looks for a separating axis among the directions of its own sides.
float Convex::GapAtSides(const Convex& other, float enough) const {
  // Finds for each side how far outside it the nearest point of the other piece lies, and keeps
  // the largest result. For squares at x 0 to 1 and 3 to 4, the right side gives 2 and the upper
  // one -1, so the gap is 2.
  float widest = -FLT_MAX;
  const auto tryAxis = [&](Vec2 from, Vec2 outward) {
    float nearest = FLT_MAX;
    for (int i = 0; i < other.count; ++i) nearest = std::min(nearest, Dot(outward, other.points[i] - from));
    widest = std::max(widest, nearest);
  };
  // A line is walked there and back, which tests both of its faces.
  for (int i = 0; i < count && widest < enough; ++i) {
    const Vec2 from = points[i], side = points[(i + 1) % count] - from;
    const float length = Length(side);
    if (length == 0) continue;
    const Vec2 along = side * (1 / length);
    tryAxis(from, {along.y, -along.x});
    if (count == 2) tryAxis(from, -along);  // beyond the ends of a line
  }
  return widest;
}

float Convex::GapTo(const Convex& other, float enough) const {
  if (other.count == 1) {
    const Vec2 center = other.points[0];
    if (count == 1) return Length(center - points[0]) - radius - other.radius;
    // For a center inside, GapAtSides gives its depth below the nearest side as a negative number.
    return (Contains(center) ? GapAtSides(other) : Length(center - ClosestPoint(center))) - other.radius;
  }
  if (count == 1) return other.GapTo(*this);
  // Either piece may own the separating side, so the larger gap of both counts. Corner to corner
  // it is less than the true distance: squares 3 apart in x and 4 in y give 4, not 5.
  const float gap = GapAtSides(other, enough);
  return gap >= enough ? gap : std::max(gap, other.GapAtSides(*this, enough));
}

// Cuts the polygon into triangles (ear clipping), then joins neighbours as long as the result is convex.
std::vector<Convex> SplitPolygon(std::vector<Vec2> points) {
  if (!std::all_of(points.begin(), points.end(), IsFinite)) return {};
  // Repeated points would make sides without a direction, also where the outline closes.
  points.erase(std::unique(points.begin(), points.end()), points.end());
  while (points.size() > 1 && points.front() == points.back()) points.pop_back();
  if (points.size() < 3) return {};
  if (Area(points) < 0) std::reverse(points.begin(), points.end());

  using Corners = std::vector<int>;
  const auto turn = [&](int a, int b, int c) { return Cross(points[b] - points[a], points[c] - points[b]); };
  const auto isConvex = [&](const Corners& corners) {
    const size_t count = corners.size();
    for (size_t i = 0; i < count; ++i)
      if (turn(corners[i], corners[(i + 1) % count], corners[(i + 2) % count]) < 0) return false;
    return true;
  };

  Corners rest(points.size());
  for (size_t i = 0; i < rest.size(); ++i) rest[i] = static_cast<int>(i);
  std::vector<Corners> pieces;
  while (rest.size() > 3) {
    const size_t count = rest.size();
    size_t ear = count;
    for (size_t i = 0; i < count && ear == count; ++i) {
      const int a = rest[i], b = rest[(i + 1) % count], c = rest[(i + 2) % count];
      if (turn(a, b, c) <= 0) continue;
      const Vec2 corners[] = {points[a], points[b], points[c]};
      const Convex triangle = Convex::Of(corners);
      // Corners at the same position as one of the triangle's don't block it, so an outline that
      // touches itself can still be cut.
      const bool isFree = std::none_of(rest.begin(), rest.end(), [&](int other) {
        return points[other] != points[a] && points[other] != points[b] && points[other] != points[c] &&
               triangle.Contains(points[other]);
      });
      if (isFree) ear = (i + 1) % count;
    }
    // An outline that crosses itself may have no ear left. Then any corner is used.
    if (ear == count) ear = 0;
    const int before = rest[(ear + count - 1) % count], after = rest[(ear + 1) % count];
    // A corner that was taken for lack of an ear may be flat or turn inwards. It is removed
    // without making a piece.
    if (turn(before, rest[ear], after) > 0) pieces.push_back({before, rest[ear], after});
    rest.erase(rest.begin() + static_cast<std::ptrdiff_t>(ear));
  }
  if (turn(rest[0], rest[1], rest[2]) > 0) pieces.push_back(rest);

  const auto join = [&](Corners& to, const Corners& from) {
    if (to.size() + from.size() - 2 > Convex::kMostPoints) return false;
    for (size_t i = 0; i < to.size(); ++i)
      for (size_t j = 0; j < from.size(); ++j) {
        // Neighbours run along their common side in opposite directions. For {0, 1, 2} and {0, 2,
        // 3} it is 2 to 0 in the first and 0 to 2 in the second, and the remaining corner 3 goes
        // in between: {0, 1, 2, 3}.
        if (to[i] != from[(j + 1) % from.size()] || to[(i + 1) % to.size()] != from[j]) continue;
        Corners joined(to.begin(), to.begin() + static_cast<std::ptrdiff_t>(i) + 1);
        for (size_t k = 2; k < from.size(); ++k) joined.push_back(from[(j + k) % from.size()]);
        joined.insert(joined.end(), to.begin() + static_cast<std::ptrdiff_t>(i) + 1, to.end());
        if (!isConvex(joined)) return false;
        to = std::move(joined);
        return true;
      }
    return false;
  };
  for (size_t i = 0; i < pieces.size(); ++i)
    for (size_t j = i + 1; j < pieces.size();)
      if (join(pieces[i], pieces[j])) {
        pieces.erase(pieces.begin() + static_cast<std::ptrdiff_t>(j));
        // The piece has grown, so those that didn't fit before get another try.
        j = i + 1;
      } else {
        ++j;
      }

  std::vector<Convex> result;
  for (const Corners& corners : pieces) {
    std::vector<Vec2> outline;
    for (const int corner : corners) outline.push_back(points[corner]);
    result.push_back(Convex::Of(outline));
  }
  return result;
}

}  // namespace seaside
