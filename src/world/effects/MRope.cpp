/*
 * Samples one Bezier curve over the given objects and hands the points to the LineRenderer on the
 * same object. This happens once at the start, and again in late frames while _updateCurve is set.
 */
#include "world/effects/MRope.h"

#include "engine/base/Numbers.h"
#include "engine/draw/LineRenderer.h"
#include "engine/scene/Fields.h"

#include <algorithm>

namespace seaside {

namespace {

REGISTER_COMPONENT(MRope);

Vec2 Bezier(std::vector<Vec2> points, float t) {
  // Every pass blends neighbours and leaves one point fewer, until one remains. The curve meets
  // the first and last points; those between just pull it.
  for (size_t left = points.size() - 1; left > 0; --left)
    for (size_t i = 0; i < left; ++i) points[i] = Lerp(points[i], points[i + 1], t);
  return points[0];
}

}  // namespace

void MRope::drawBezierCurve() {
  std::vector<Vec2> points;
  for (const Ref<Object>& point : _point_objs)
    if (point) points.push_back(point->ToWorld(Vec2()));
  if (points.empty()) return;
  // Four points with a smoothness of 3 give 12 samples. A single sample would divide by zero
  // below, so it takes t = 0.
  const int count = static_cast<int>(points.size()) * RoundHalfEven(std::max(_smoothness, 1.f));
  std::vector<Vec2> curve;
  for (int i = 0; i < count; ++i)
    curve.push_back(Bezier(points, count > 1 ? static_cast<float>(i) / static_cast<float>(count - 1) : 0));
  LineRenderer& line = *Host().Get<LineRenderer>();  // its template sets "inWorld"
  line.SetPoints(std::move(curve));
  if (_set_width > 0) line.SetWidth(_set_width, _set_width);
}

void MRope::OnLateFrame() {
  if (_updateCurve) drawBezierCurve();
}

void MRope::Describe(Fields& fields) { FIELDS(_point_objs, _updateCurve, _smoothness, _set_width); }

}  // namespace seaside
