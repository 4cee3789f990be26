/*
 * Collects triangles in batches, one page each, and hands them to the Device in End, with fewer
 * draw calls than pictures where the painting order permits. Begin must come first, as it sets the
 * device, the target and the lowest clip. Triangles finds a picture's page or notes the picture as
 * missing, Add transforms, colours and clips the points, and BatchFor picks the batch. LoadMissing
 * loads the noted pictures and drops the batches, so after it returns true the same things must be
 * drawn again before End.
 */
#include "engine/draw/BatchPainter.h"

#include "engine/base/Numbers.h"

#include <algorithm>
#include <array>
#include <cmath>

namespace seaside {

namespace {

constexpr size_t kLookBack = 40;  // batches that a triangle may slip below
constexpr uint16_t kQuad[] = {0, 1, 2, 0, 2, 3};

Rgba Pack(float r, float g, float b, float a) {
  const auto byte = [](float part) { return static_cast<Rgba>(Clamp01(part) * 255 + 0.5f); };
  return byte(r) | byte(g) << 8 | byte(b) << 16 | byte(a) << 24;
}

// What a colour adds in the given pass: a part above 1 goes on into the next, as pure light.
Rgba Pack(Color color, Blend blend, int pass) {
  // The parts are multiplied by alpha here. An opaque red of 2.5 gives 255, 255 and 128 in its
  // three passes. The blend shows only in the packed alpha, so triangles of different blends can
  // share a batch.
  const float alpha = Clamp01(color.a), before = static_cast<float>(pass);
  return Pack(color.r * alpha - before, color.g * alpha - before, color.b * alpha - before,
              blend == Blend::Normal && pass == 0 ? alpha : 0);
}

int Passes(Color color) {
  const float most = std::max({color.r, color.g, color.b}) * Clamp01(color.a);
  // The small tolerance saves a pass that would add about half a step of 255. Brightness above 4
  // is cut off.
  return most <= 1.002f ? 1 : std::min(4, static_cast<int>(std::ceil(most)));
}

Rgba Mix(Rgba a, Rgba b, float part) {
  Rgba mixed = 0;
  // Mixes the four bytes one by one, so that no part carries into its neighbour.
  for (int shift = 0; shift < 32; shift += 8)
    mixed |= static_cast<Rgba>(Lerp<float>(a >> shift & 255, b >> shift & 255, part) + 0.5f) << shift;
  return mixed;
}

Box BoundsOf(std::span<const Device::Point> points) {
  Box bounds{points[0].position, points[0].position};
  for (const Device::Point& point : points) bounds.Include(point.position);
  return bounds;
}

bool Holds(const Box& outer, const Box& inner) {
  return outer.Contains(inner.min) && outer.Contains(inner.max);
}

}  // namespace

// All four corners are needed, because after a turn any of them can be the outermost.
Box BoundsOf(const Affine& place, const Box& box) {
  const Vec2 first = place.Apply(box.min);
  Box bounds{first, first};
  for (const Vec2 corner : {Vec2{box.max.x, box.min.y}, box.max, Vec2{box.min.x, box.max.y}})
    bounds.Include(place.Apply(corner));
  return bounds;
}

// Gives the target pixels per picture unit, from the first triangle alone. Each cross product is
// twice an area, so the factor cancels, and the root turns the area ratio into a length: a 100 x
// 100 picture shown at 200 x 200 gives 2. A triangle without area gives 1.
float ScaleOf(const Picture& picture, std::span<const Vertex> vertices, std::span<const uint16_t> indices,
              const Affine& view) {
  const Vertex &a = vertices[indices[0]], &b = vertices[indices[1]], &c = vertices[indices[2]];
  const auto cross = [](Vec2 u, Vec2 v) { return std::abs(u.x * v.y - u.y * v.x); };
  const float onScreen =
      cross(b.position - a.position, c.position - a.position) * std::abs(view.Determinant());
  const float inPicture = cross((b.uv - a.uv) * picture.size, (c.uv - a.uv) * picture.size);
  return inPicture > 0 && onScreen > 0 ? std::sqrt(onScreen / inPicture) : 1;
}

void BatchPainter::Begin(Device& device, int target, int width, int height) {
  // The old target's batches must go out before SetTarget changes the device. Beginning again with
  // the same target continues its batches.
  if (target != _target) End();
  _device = &device;
  _target = target;
  _whole = {{}, {static_cast<float>(width), static_cast<float>(height)}};
  if (Pictures::IsRunning()) _frame = Pictures::instance().Frame();
  _clips.assign(1, _whole);
  _device->SetTarget(target);
  // SetView uses the height in `_whole`, so that must be set before.
  SetView({});
}

void BatchPainter::End() {
  // The order of the batches is the painting order.
  for (size_t i = 0; i < _used; ++i) {
    // This batch holds no triangles. It only marks when the glow happens among the others.
    if (_batches[i].page == kGlow) {
      _device->AddGlow(_bloom);
      continue;
    }
    _device->Draw(_batches[i].page, _batches[i].points, _batches[i].indices);
    ++_calls;
  }
  // The batches stay allocated, and BatchFor empties each one when it uses it again.
  _used = 0;
}

void BatchPainter::AddGlow(const Bloom& bloom) {
  if (_target != Device::kScreen || bloom.intensity <= 0) return;
  _bloom = bloom;
  BatchFor(kGlow, _whole);  // covers everything, so no later triangle slips below
}

bool BatchPainter::LoadMissing() {
  if (_missing.empty()) return false;
  Pictures::instance().Load(_missing);
  // The list holds pointers, so the pictures must live until this call.
  _missing.clear();
  _used = 0;
  return true;
}

// The view's y points up and the target's y points down: with a height of 600, y = 100 lands at
// 500.
void BatchPainter::SetView(const Affine& view) { _view = Affine{1, 0, 0, -1, 0, _whole.max.y} * view; }

void BatchPainter::PushClip(const Box& box) {
  // Clips are kept as upright boxes in target coordinates, so a turned box clips by its bounds.
  Box clip = BoundsOf(_view, box);
  const Box& outer = _clips.back();
  // Computed before the push, which may move the items and leave `outer` dangling. Boxes that
  // don't meet give a minimum above the maximum. That clip is pushed all the same, so that pops
  // stay paired, and Add draws nothing in it.
  clip = {{std::max(clip.min.x, outer.min.x), std::max(clip.min.y, outer.min.y)},
          {std::min(clip.max.x, outer.max.x), std::min(clip.max.y, outer.max.y)}};
  _clips.push_back(clip);
}

void BatchPainter::PopClip() {
  // The lowest clip stays, because the drawing methods read the last one without a test.
  if (_clips.size() > 1) _clips.pop_back();
}

const Box& BatchPainter::UvFor(const Picture& picture, float pixelsPerPixel) {
  int copy = 0;
  // Each further copy counts as half as dense. With density 4 shown at 1, the ratio goes from 4 to
  // 2 and stops at the first smaller copy. The limit of 2.1 leaves some slack, so a ratio of just
  // 2 keeps the denser one.
  for (float ratio = picture.density / pixelsPerPixel; ratio > 2.1f && copy < Picture::kCopies - 1;
       ratio /= 2)
    ++copy;
  return copy == 0 ? picture.uv : picture.smaller[copy - 1];
}

void BatchPainter::Draw(const Picture& picture, const Affine& place, Color tint, Blend blend) {
  // The pivot is a share of the size, and this shift puts it at the origin of `place`.
  const Vec2 min = -(picture.pivot * picture.size);
  const Vec2 max = min + picture.size;
  // v runs downward from the top edge, so the bottom corners get 1.
  const Vertex vertices[] = {{place.Apply(min), {0, 1}, tint},
                             {place.Apply({max.x, min.y}), {1, 1}, tint},
                             {place.Apply(max), {1, 0}, tint},
                             {place.Apply({min.x, max.y}), {0, 0}, tint}};
  Triangles(picture, vertices, kQuad, blend);
}

void BatchPainter::Fill(const Picture& picture, const Box& box, const Affine& place, Color tint) {
  const Vec2 size = box.Size();
  const auto [left, bottom, right, top] = picture.border;
  if (left + bottom + right + top == 0) {
    const Vertex vertices[] = {{place.Apply(box.min), {0, 1}, tint},
                               {place.Apply({box.max.x, box.min.y}), {1, 1}, tint},
                               {place.Apply(box.max), {1, 0}, tint},
                               {place.Apply({box.min.x, box.max.y}), {0, 0}, tint}};
    return Triangles(picture, vertices, kQuad, Blend::Normal);
  }
  // A box too small for its borders squeezes them evenly.
  const float squeeze =
      std::min({1.f, size.x / std::max(left + right, 1.f), size.y / std::max(bottom + top, 1.f)});
  // Borders of 20 and 20 in a width of 30 squeeze to 0.75: each becomes 15 wide and the middle
  // vanishes. The smaller factor applies to both directions, which keeps the corners in
  // proportion.
  const float x[] = {box.min.x, box.min.x + left * squeeze, box.max.x - right * squeeze, box.max.x};
  const float y[] = {box.min.y, box.min.y + bottom * squeeze, box.max.y - top * squeeze, box.max.y};
  // The borders keep their full share of the picture even when they are squeezed on screen.
  const float u[] = {0, left / picture.size.x, 1 - right / picture.size.x, 1};
  const float v[] = {1, 1 - bottom / picture.size.y, top / picture.size.y, 0};
  std::array<Vertex, 16> vertices;
  for (int row = 0; row < 4; ++row)
    for (int column = 0; column < 4; ++column)
      vertices[row * 4 + column] = {place.Apply({x[column], y[row]}), {u[column], v[row]}, tint};
  // The grid has four points in a row, so the cell at row 1, column 2 starts at 6 and gives 6, 7,
  // 11 and 6, 11, 10. Built once, at the first use.
  static const std::array<uint16_t, 54> kNine = [] {
    std::array<uint16_t, 54> indices;
    size_t next = 0;
    for (int row = 0; row < 3; ++row)
      for (int column = 0; column < 3; ++column)
        for (const int corner : {0, 1, 5, 0, 5, 4})
          indices[next++] = static_cast<uint16_t>(row * 4 + column + corner);
    return indices;
  }();
  Triangles(picture, vertices, kNine, Blend::Normal);
}

void BatchPainter::Triangles(const Picture& picture, std::span<const Vertex> vertices,
                             std::span<const uint16_t> indices, Blend blend) {
  if (vertices.empty() || indices.size() < 3) return;
  if (picture.page == Picture::kAnyPage) return Add(Picture::kAnyPage, picture.uv, vertices, indices, blend);
  const float scale = ScaleOf(picture, vertices, indices, _view);
  if (picture.page == Picture::kNotDrawn) {
    // Only pictures that would be visible are worth loading. Nothing is painted for them in this
    // round.
    if (IsSeen(vertices)) _missing.push_back({&picture, scale});
    return;
  }
  picture.seen = _frame;
  // The picture is shown larger than its density, and a sharper form is still possible.
  if (scale > picture.density && picture.density < picture.sharpest)
    Pictures::instance().Prepare(picture, scale);
  Add(picture.page, UvFor(picture, scale), vertices, indices, blend);
}

bool BatchPainter::IsSeen(std::span<const Vertex> vertices) const {
  const Vec2 first = _view.Apply(vertices[0].position);
  Box bounds{first, first};
  for (const Vertex& vertex : vertices) bounds.Include(_view.Apply(vertex.position));
  return bounds.Overlaps(_clips.back());
}

void BatchPainter::PageTriangles(int page, std::span<const Vertex> vertices,
                                 std::span<const uint16_t> indices, Blend blend) {
  // Here the vertices' uv refers to the whole page, not to a picture's part of it.
  if (page > 0 && !vertices.empty()) Add(page, {{0, 0}, {1, 1}}, vertices, indices, blend);
}

void BatchPainter::Add(int page, const Box& uv, std::span<const Vertex> vertices,
                       std::span<const uint16_t> indices, Blend blend) {
  const Vec2 uvSize = uv.Size();
  _points.resize(vertices.size());
  int passes = 1;
  for (size_t i = 0; i < vertices.size(); ++i) {
    const Vertex& vertex = vertices[i];
    // Neighbours often share a colour, so it is packed and measured only where it changes.
    const bool isSame = i > 0 && vertex.color == vertices[i - 1].color;
    _points[i] = {_view.Apply(vertex.position), isSame ? _points[i - 1].color : Pack(vertex.color, blend, 0),
                  uv.min + vertex.uv * uvSize};
    if (!isSame) passes = std::max(passes, Passes(vertex.color));
  }
  const Box bounds = BoundsOf(_points);
  const Box& clip = _clips.back();
  // Tested before BatchFor, so that unseen triangles neither open a batch nor occupy tiles that
  // would block later ones.
  if (!bounds.Overlaps(clip) || clip.min.x >= clip.max.x || clip.min.y >= clip.max.y) return;
  // The lowest clip is the target itself, so triangles across its edge need no cutting.
  const bool isCut = _clips.size() > 1 && !Holds(clip, bounds);
  Batch& batch = BatchFor(page, bounds);
  // The brightest vertex decides the number of passes. Dimmer ones become black in the later
  // passes, because Pack clamps what falls below 0.
  for (int pass = 0; pass < passes; ++pass) {
    if (pass > 0)
      for (size_t i = 0; i < vertices.size(); ++i) _points[i].color = Pack(vertices[i].color, blend, pass);
    if (isCut) {
      AddCut(batch, indices);
      continue;
    }
    // The indices count from the shape's own first point and must be shifted to its place in the
    // batch.
    const int first = static_cast<int>(batch.points.size());
    batch.points.insert(batch.points.end(), _points.begin(), _points.end());
    for (const uint16_t index : indices) batch.indices.push_back(first + index);
  }
}

// Sutherland-Hodgman clipping: each triangle loses what lies outside the clip, one side after the other.
void BatchPainter::AddCut(Batch& batch, std::span<const uint16_t> indices) {
  const Box& clip = _clips.back();
  const auto inside = [&clip](int side, Vec2 p) {  // how far
    switch (side) {
      case 0:
        return p.x - clip.min.x;
      case 1:
        return clip.max.x - p.x;
      case 2:
        return p.y - clip.min.y;
      default:
        return clip.max.y - p.y;
    }
  };
  for (size_t i = 0; i + 2 < indices.size(); i += 3) {
    // Each of the four sides can add one corner, so a triangle ends with at most 7 and fits.
    std::array<Device::Point, 8> shape{_points[indices[i]], _points[indices[i + 1]], _points[indices[i + 2]]},
        cut;
    size_t corners = 3;
    for (int side = 0; side < 4 && corners > 0; ++side) {
      size_t left = 0;
      for (size_t k = 0; k < corners; ++k) {
        const Device::Point &from = shape[k], &to = shape[(k + 1) % corners];
        const float a = inside(side, from.position), b = inside(side, to.position);
        if (a >= 0) cut[left++] = from;
        if ((a >= 0) == (b >= 0)) continue;
        // One end is inside and the other outside, so a - b can't be 0. With a = 3 and b = -1 the
        // cut lies at 0.75 of the edge.
        const float part = a / (a - b);
        cut[left++] = {Lerp(from.position, to.position, part), Mix(from.color, to.color, part),
                       Lerp(from.uv, to.uv, part)};
      }
      shape = cut;
      corners = left;
    }
    const int first = static_cast<int>(batch.points.size());
    batch.points.insert(batch.points.end(), shape.begin(),
                        shape.begin() + static_cast<std::ptrdiff_t>(corners));
    // The cut shape is convex, so a fan from its first corner fills it: five corners give the
    // triangles 0 1 2, 0 2 3 and 0 3 4. With no corners left, nothing is added.
    for (int k = 2; k < static_cast<int>(corners); ++k)
      batch.indices.insert(batch.indices.end(), {first, first + k - 1, first + k});
  }
}

// Finds the batch for a shape without changing what overlaps what. Each batch records the tiles it
// touches in a grid of 32 x 32, one bit per column, and shapes that share no tile can swap their
// order.
BatchPainter::Batch& BatchPainter::BatchFor(int page, const Box& bounds) {
  const auto tile = [](float at, float length) {
    // Parts outside the target count for the outermost tiles, which also keeps the shift below
    // within 0 to 31.
    return std::clamp(static_cast<int>(at * 32 / length), 0, 31);
  };
  const int left = tile(bounds.min.x, _whole.max.x), right = tile(bounds.max.x, _whole.max.x);
  const int top = tile(bounds.min.y, _whole.max.y), bottom = tile(bounds.max.y, _whole.max.y);
  // Sets the bits from left to right: for 3 to 5, shifting by 29 leaves 7, which moves up to bits
  // 3, 4 and 5.
  const uint32_t columns = ~uint32_t{0} >> (31 - (right - left)) << left;
  const auto join = [&](Batch& batch) -> Batch& {
    for (int row = top; row <= bottom; ++row) batch.tiles[row] |= columns;
    return batch;
  };

  const size_t oldest = _used > kLookBack ? _used - kLookBack : 0;
  // Goes from the newest batch back. The page is compared before the tiles, because joining a
  // batch puts the shape above that batch's own triangles, whether they overlap or not.
  for (size_t i = _used; i-- > oldest;) {
    Batch& batch = _batches[i];
    if (batch.page == page || (page == Picture::kAnyPage && Pictures::instance().IsShared(batch.page)))
      return join(batch);
    bool isBelow = false;
    for (int row = top; row <= bottom; ++row) isBelow |= (batch.tiles[row] & columns) != 0;
    // Going further back would put the shape under something that it must cover.
    if (isBelow) break;
  }
  if (_used == _batches.size()) _batches.emplace_back();
  Batch& batch = _batches[_used++];
  batch.page = page == Picture::kAnyPage ? Pictures::instance().AnyPage() : page;
  batch.tiles = {};
  batch.points.clear();
  batch.indices.clear();
  return join(batch);
}

}  // namespace seaside
