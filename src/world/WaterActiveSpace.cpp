/*
 * Chooses points in water, either a rectangle or any outline, and moves points from outside to its
 * nearest edge. Shapes are stored relative to the host object, so its position is added to results
 * and taken off incoming points.
 */
#include "world/WaterActiveSpace.h"

#include "engine/base/Random.h"
#include "engine/scene/Fields.h"

namespace seaside {

namespace {

REGISTER_COMPONENT(WaterActiveSpace);
REGISTER_COMPONENT(PolygonWaterActiveSpace);

Vec2 RandomPointIn(const WorldRect& rect) {
  const float x = Random::Real(rect.x, rect.xMax());
  return {x, Random::Real(rect.y, rect.yMax())};
}

Vec2 ClosestOnSegment(Vec2 from, Vec2 to, Vec2 point) {
  const Vec2 way = to - from, offset = point - from;
  // The share of the way at which the point's projection falls, clamped to the segment. From (0,
  // 0) to (4, 0), the point (6, 3) gives 24 / 16 = 1.5, hence 1 and the end (4, 0). Equal ends
  // would divide by zero and return early.
  const float square = way.x * way.x + way.y * way.y;
  if (square == 0) return from;
  return from + way * std::clamp((offset.x * way.x + offset.y * way.y) / square, 0.0f, 1.0f);
}

}  // namespace

Vec2 WaterActiveSpace::GetRandomPosInSpace() { return RandomPointIn(_rect.MovedBy(Host().Position())); }

Vec2 WaterActiveSpace::GetNearlyRandomPosInSpace(Vec2 start) {
  const float x = Random::Real(-1, 1);
  // The smaller range for y keeps the movement mostly level. The last step calls the virtual
  // GetPointInSpaceRange, so this works for polygons, too.
  const Vec2 way{x, Random::Real(-0.3f, 0.3f)};
  const float length = Length(way);
  const Vec2 direction = length < 1e-5f ? Vec2() : way * (1 / length);
  return GetPointInSpaceRange(start + direction * Random::Real(1, 6));
}

Vec2 WaterActiveSpace::GetPointInSpaceRange(Vec2 point) {
  const WorldRect rect = _rect.MovedBy(Host().Position());
  return {std::clamp(point.x, rect.x, rect.xMax()), std::clamp(point.y, rect.y, rect.yMax())};
}

void WaterActiveSpace::Describe(Fields& fields) { FIELDS(_rect); }

// Must run before GetRandomPosInSpace, which draws from this bounding rectangle.
void PolygonWaterActiveSpace::Init() {
  if (_polygonPoints.empty()) return;
  Box box{_polygonPoints.front(), _polygonPoints.front()};
  for (const Vec2 point : _polygonPoints) box.Include(point);
  _boundingRect = {box.min.x, box.min.y, box.Size().x, box.Size().y};
}

// Whether a line from there to the right crosses the outline an odd number of times.
bool PolygonWaterActiveSpace::IsInside(Vec2 p) const {
  if (_polygonPoints.size() < 3) return false;
  bool isInside = false;
  Vec2 b = _polygonPoints.back();
  for (const Vec2 a : _polygonPoints) {
    // The first test holds only if the edge's ends lie on different sides of p.y, so the division
    // is never by zero.
    if ((p.y < a.y) != (p.y < b.y) && p.x < a.x + (p.y - a.y) * (b.x - a.x) / (b.y - a.y))
      isInside = !isInside;
    b = a;
  }
  return isInside;
}

Vec2 PolygonWaterActiveSpace::GetRandomPosInSpace() {
  const Vec2 root = Host().Position();
  if (_polygonPoints.size() < 3) return root;
  // Points outside the outline are drawn again. The limit ends the search for very thin shapes,
  // and the mean of the corners is used instead.
  for (int i = 0; i < 99; ++i) {
    const Vec2 point = RandomPointIn(_boundingRect);
    if (IsInside(point)) return root + point;
  }
  Vec2 sum;
  for (const Vec2 point : _polygonPoints) sum = sum + point;
  return root + sum * (1.0f / static_cast<float>(_polygonPoints.size()));
}

Vec2 PolygonWaterActiveSpace::GetPointInSpaceRange(Vec2 point) {
  const Vec2 root = Host().Position(), local = point - root;
  if (_polygonPoints.size() < 2 || IsInside(local)) return point;
  Vec2 closest = _polygonPoints.front();
  for (size_t i = 0; i < _polygonPoints.size(); ++i) {
    // The remainder joins the last corner to the first and so closes the outline.
    const Vec2 next = _polygonPoints[(i + 1) % _polygonPoints.size()];
    const Vec2 candidate = ClosestOnSegment(_polygonPoints[i], next, local);
    if (Length(candidate - local) < Length(closest - local)) closest = candidate;
  }
  return root + closest;
}

void PolygonWaterActiveSpace::Describe(Fields& fields) {
  WaterActiveSpace::Describe(fields);
  FIELDS(_polygonPoints);
}

}  // namespace seaside
