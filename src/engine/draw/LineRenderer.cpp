/*
 * Turns a row of points into a strip of triangles with soft edges and hands it to the painter in
 * one call. Draw first moves the points into the world, then gives each of them four vertices
 * across the line and joins these to the four of the point before. Width, colour and the picture's
 * u follow the length covered so far, not the number of points.
 */
#include "engine/draw/LineRenderer.h"

#include "engine/base/Numbers.h"
#include "engine/draw/Painter.h"
#include "engine/scene/Fields.h"

namespace seaside {

namespace {

REGISTER_COMPONENT(LineRenderer);
constexpr float kSoft = 0.006f;  // how far an edge fades out, to either side
// Four vertices for each point make 32000, which 16-bit indices can still count.
constexpr size_t kMostPoints = 8000;

Vec2 Unit(Vec2 v) {
  const float length = Length(v);
  return length > 0 ? v * (1 / length) : Vec2{};
}

}  // namespace

Box LineRenderer::Bounds() const {
  const Affine place = _isInWorld ? Affine() : Host().ToWorld();
  if (_points.empty()) return {{place.e, place.f}, {place.e, place.f}};
  Box bounds{place.Apply(_points[0]), place.Apply(_points[0])};
  for (const Vec2 point : _points) bounds.Include(place.Apply(point));
  // A bend can double half the width, so the whole width is taken here.
  const float reach = std::max(_startWidth, _endWidth) + kSoft;
  return {bounds.min - Vec2{reach, reach}, bounds.max + Vec2{reach, reach}};
}

void LineRenderer::Draw(Painter& painter, Color light) {
  std::vector<Vec2> line;
  const Affine place = _isInWorld ? Affine() : Host().ToWorld();
  // Points that fall together are merged: there is no direction between them, and a line of
  // nothing else would have a length of 0 to divide by.
  for (const Vec2 point : _points)
    if (const Vec2 at = place.Apply(point);
        (line.empty() || Length(at - line.back()) > 1e-4f) && line.size() < kMostPoints)
      line.push_back(at);
  if (line.size() < 2) return;
  float whole = 0, soFar = 0;
  for (size_t i = 1; i < line.size(); ++i) whole += Length(line[i] - line[i - 1]);

  // Four points across: both edges fade from full to nothing.
  std::vector<Vertex> vertices;
  std::vector<uint16_t> indices;
  const Color tint = Tint() * (_isUnlit ? Color{1, 1, 1, light.a} : light);
  for (size_t i = 0; i < line.size(); ++i) {
    const Vec2 before = i > 0 ? Unit(line[i] - line[i - 1]) : Unit(line[1] - line[0]);
    const Vec2 after = i + 1 < line.size() ? Unit(line[i + 1] - line[i]) : before;
    const Vec2 along = Unit(before + after);
    // Where the line turns straight back, the two directions add up to zero, and the one before
    // decides alone.
    const Vec2 across = along == Vec2{} ? Vec2{-before.y, before.x} : Vec2{-along.y, along.x};
    // A bend is wider across, up to a limit for sharp ones.
    const float bend = 1 / std::max(0.5f, std::abs(across.x * -before.y + across.y * before.x));
    if (i > 0) soFar += Length(line[i] - line[i - 1]);
    const float share = soFar / whole;
    const float half = Lerp(_startWidth, _endWidth, share) / 2;
    Color color{Lerp(_startColor.r, _endColor.r, share), Lerp(_startColor.g, _endColor.g, share),
                Lerp(_startColor.b, _endColor.b, share), Lerp(_startColor.a, _endColor.a, share)};
    color = color * tint;
    const float inner = std::max(half - kSoft, 0.f);
    if (half < kSoft) color.a *= half / kSoft;  // a hair is faint rather than wide
    const Color faded{color.r, color.g, color.b, 0};
    // Keeps the picture even across the soft edge: a width of 0.05 has a half of 0.025 and an
    // inner part of 0.019, so v is 0.5 - 0.5 * 0.019 / 0.031 = 0.19.
    const float v = half > 0 ? 0.5f - 0.5f * inner / (half + kSoft) : 0.5f;
    vertices.push_back({line[i] + across * ((half + kSoft) * bend), {share, 0}, faded});
    vertices.push_back({line[i] + across * (inner * bend), {share, v}, color});
    vertices.push_back({line[i] - across * (inner * bend), {share, 1 - v}, color});
    vertices.push_back({line[i] - across * ((half + kSoft) * bend), {share, 1}, faded});
    if (i == 0) continue;
    // The first of the previous point's four vertices. Adding 4 to a corner gives the same place
    // across at the current point, so three strips of two triangles join both.
    const auto last = static_cast<uint16_t>(vertices.size() - 8);
    for (uint16_t strip = last; strip < last + 3; ++strip)
      for (const int corner : {0, 1, 5, 0, 5, 4}) indices.push_back(static_cast<uint16_t>(strip + corner));
  }
  painter.Triangles(_picture ? *_picture : Pictures::instance().Get("white"), vertices, indices);
}

void LineRenderer::Describe(Fields& fields) {
  Drawable::Describe(fields);
  fields("points", _points);
  fields("inWorld", _isInWorld);
  fields("startWidth", _startWidth);
  fields("endWidth", _endWidth);
  fields("startColor", _startColor);
  fields("endColor", _endColor);
  fields("sprite", _picture);
  fields("unlit", _isUnlit);
}

}  // namespace seaside
