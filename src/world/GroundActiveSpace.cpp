/*
 * Turns an edge collider into a line that can be walked by ratio, and picks spots for animals on
 * it. RegenerateGroundPointList builds the points, piece lengths and total that the conversions
 * between position and ratio read, so it has to run again when the collider changes. The pickers
 * work in ratios, keep them between _from and _to, and turn them back into positions.
 * SceneGroundActiveSpace narrows those two bounds to dry ground.
 */
#include "world/GroundActiveSpace.h"

#include "engine/base/Numbers.h"
#include "engine/base/Random.h"
#include "engine/physics/Collider.h"
#include "engine/scene/Fields.h"

#include <algorithm>
#include <numbers>

namespace seaside {

REGISTER_COMPONENT(AnimalActiveSpace);
REGISTER_COMPONENT(GroundActiveSpace);
REGISTER_COMPONENT(SceneGroundActiveSpace);

constexpr float kShoreStep = 0.1f;  // units

// With no ground line to choose from, the only spot is the object's own.
Vec2 AnimalActiveSpace::GetRandomPosInSpace() { return Host().Position(); }

void GroundActiveSpace::RegenerateGroundPointList() {
  const Vec2 root = Host().Position();
  const Ref<EdgeCollider> edge = Host().Get<EdgeCollider>();
  _allGroundPointList.clear();
  if (edge)
    for (const Vec2 point : edge->WorldPoints()) _allGroundPointList.push_back({point - root});
  // GetRatioByPos relies on this order. Being stable, the sort leaves points with the same x, as
  // on a vertical step, in the collider's order.
  std::stable_sort(_allGroundPointList.begin(), _allGroundPointList.end(),
                   [](const GroundPoint& a, const GroundPoint& b) { return a.localPos.x < b.localPos.x; });
  _edgeList.clear();
  _totalEdgeLength = 0;
  for (size_t i = 1; i < _allGroundPointList.size(); ++i) {
    _edgeList.push_back(Length(_allGroundPointList[i].localPos - _allGroundPointList[i - 1].localPos));
    _totalEdgeLength += _edgeList.back();
  }
  // Each ratio adds the piece before it: lengths 2, 3 and 5 give 0, 0.2, 0.5 and 1. The last is
  // set outright, so rounding can't leave it beside 1.
  for (size_t i = 1; i + 1 < _allGroundPointList.size(); ++i)
    _allGroundPointList[i].ratio = _allGroundPointList[i - 1].ratio + _edgeList[i - 1] / _totalEdgeLength;
  if (!_allGroundPointList.empty()) _allGroundPointList.back().ratio = 1;
}

float GroundActiveSpace::GetRatioByPos(Vec2 point) const {
  const auto& points = _allGroundPointList;
  const float x = point.x - Host().Position().x;
  if (points.empty() || x <= points.front().localPos.x) return 0;
  if (x >= points.back().localPos.x) return 1;
  float length = 0;
  size_t i = 0;
  // Stops at the piece with left < x <= right, so the division below never meets a vertical piece,
  // whose width is 0.
  for (; x > points[i + 1].localPos.x; ++i) length += _edgeList[i];
  const float left = points[i].localPos.x, right = points[i + 1].localPos.x;
  return (length + _edgeList[i] * (x - left) / (right - left)) / _totalEdgeLength;
}

Vec2 GroundActiveSpace::GetPosByRatio(float ratio) const {
  const auto& points = _allGroundPointList;
  const Vec2 root = Host().Position();
  if (points.empty()) return root;
  if (ratio >= 1) return points.back().WorldPos(root);
  if (ratio <= 0) return points.front().WorldPos(root);
  float length = _totalEdgeLength * ratio;
  size_t i = 0;
  // With lengths 2, 3 and 5, ratio 0.35 is 3.5 along: 2 is taken off, and 1.5 of 3 gives the
  // middle of the second piece. The loop halts at the last piece even if rounding leaves some
  // length over.
  for (; i + 1 < _edgeList.size() && length > _edgeList[i]; ++i) length -= _edgeList[i];
  if (_edgeList.empty()) return points.front().WorldPos(root);
  const float share = _edgeList[i] > 0 ? Clamp01(length / _edgeList[i]) : 0;
  return root + Lerp(points[i].localPos, points[i + 1].localPos, share);
}

float GroundActiveSpace::GetRatioRotation(float ratio) const {
  const auto& points = _allGroundPointList;
  for (size_t i = 0; i + 1 < points.size(); ++i) {
    if (points[i].ratio >= ratio || ratio >= points[i + 1].ratio) continue;
    const Vec2 way = points[i + 1].localPos - points[i].localPos;
    return std::atan2(way.y, way.x) * 180 / std::numbers::pi_v<float>;
  }
  return 0;  // at a corner, too
}

Vec2 GroundActiveSpace::GetRandomPosInSpace() { return GetPosByRatio(Lerp(_from, _to, Random::Real())); }

Vec2 GroundActiveSpace::GetNearlyRandomPosInSpace(Vec2 start) {
  const float distance = Random::Real(3, 5);
  const float x = start.x + (Random::Real() > 0.5f ? distance : -distance);
  // Stays a tenth of the range clear of both ends, so the spot may be nearer than the distance
  // drawn: for 0.2 to 0.7 the limits are 0.25 and 0.65.
  return GetPosByRatio(
      std::clamp(GetRatioByPos({x, start.y}), Lerp(_from, _to, 0.1f), Lerp(_from, _to, 0.9f)));
}

Vec2 GroundActiveSpace::GetPointInSpaceRange(Vec2 point) {
  return GetPosByRatio(std::clamp(GetRatioByPos(point), _from, _to));
}

// Finds the longest part that isn't under water.
void SceneGroundActiveSpace::Init() {
  // Has to come first, as the walk below needs the points and the total length.
  GroundActiveSpace::Init();
  std::vector<Box> waters;
  for (const Ref<Collider>& collider : Host().Parent()->AllBelow<Collider>())
    if (collider->Host().Tag() == "water") waters.push_back(collider->Bounds());
  if (waters.empty()) return;
  // If every sample is wet, both stay 0 and IsDry is false. Without water the return above keeps
  // the full range.
  _from = _to = 0;
  float shore = 0;
  const float step = kShoreStep / TotalEdgeLength();
  for (float ratio = 0; ratio < 1; ratio += step) {
    const Vec2 point = GetPosByRatio(ratio);
    // A wet sample moves the start of the dry stretch just past itself. A later stretch wins only
    // if it is longer, so the first of two equals stays.
    if (std::ranges::any_of(waters, [point](const Box& water) { return water.Contains(point); }))
      shore = ratio + step;
    else if (ratio - shore > _to - _from)
      _from = shore, _to = ratio;
  }
}

void SceneGroundActiveSpace::Describe(Fields& fields) { FIELDS(_setOrder); }

}  // namespace seaside
