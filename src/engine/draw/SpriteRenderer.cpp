/*
 * Draws a picture as textured quads in the world. Bounds and Draw both start from Local, which
 * gives the box in picture pixels around the object's origin, and then turn pixels into units
 * through the world transform. Draw hands a bordered picture with a set size to Painter::Fill,
 * unless it is tiled; otherwise it lays out a grid, which is a single quad for a stretched
 * picture. The picture is only pointed to, so it must outlive its use here.
 */
#include "engine/draw/SpriteRenderer.h"

#include "engine/draw/Painter.h"
#include "engine/scene/Fields.h"

namespace seaside {

namespace {
REGISTER_COMPONENT(SpriteRenderer);
constexpr float kUnit = Picture::kPixelsPerUnit;
constexpr int kMostTiles = 4096;
}  // namespace

void SpriteRenderer::SetSprite(std::string_view id) { _picture = &Pictures::instance().Get(id); }

Box SpriteRenderer::Local() const {
  const Vec2 size = _size == Vec2{} ? _picture->size : _size * kUnit;
  // Flipping mirrors the pivot too, so the origin stays on the same point of the picture. With a
  // width of 100 and a pivot of 0.25, the box runs from -25 to 75, and flipped from -75 to 25.
  const Vec2 pivot{_isFlippedX ? 1 - _picture->pivot.x : _picture->pivot.x,
                   _isFlippedY ? 1 - _picture->pivot.y : _picture->pivot.y};
  const Vec2 corner = -(pivot * size);
  return {corner, corner + size};
}

Box SpriteRenderer::Bounds() const {
  const Affine& place = Host().ToWorld();
  if (!_picture) return {{place.e, place.f}, {place.e, place.f}};
  const Box local = Local();
  const Vec2 middle = place.Apply(local.Center() * (1 / kUnit)), half = local.Size() * (0.5f / kUnit);
  // How far the turned box reaches along the world's axes: half sizes of (1, 0.5), turned by 90
  // degrees, give (0.5, 1).
  const Vec2 reach{std::abs(place.a) * half.x + std::abs(place.c) * half.y,
                   std::abs(place.b) * half.x + std::abs(place.d) * half.y};
  return {middle - reach, middle + reach};
}

void SpriteRenderer::Draw(Painter& painter, Color light) {
  if (!_picture) return;
  const Affine& world = Host().ToWorld();
  const Affine place{world.a / kUnit, world.b / kUnit, world.c / kUnit, world.d / kUnit, world.e, world.f};
  // Unlit and additive pictures ignore the light's color but keep its alpha, so they still fade.
  const Color tint = Tint() * (_isUnlit || _isAdditive ? Color{1, 1, 1, light.a} : light);
  const Blend blend = _isAdditive ? Blend::Add : Blend::Normal;
  const Box box = Local();
  const bool hasBorder =
      _picture->border[0] + _picture->border[1] + _picture->border[2] + _picture->border[3] > 0;
  if (hasBorder && !_isTiled && _size != Vec2{}) return painter.Fill(*_picture, box, place, tint);

  const Vec2 tile = _isTiled ? _picture->size : box.Size();
  int tiles = 0;
  // The 0.01 keeps a rounding error from adding a sliver of a tile at the far edge.
  for (float y = box.min.y; y < box.max.y - 0.01f; y += tile.y)
    for (float x = box.min.x; x < box.max.x - 0.01f && tiles < kMostTiles; x += tile.x, ++tiles) {
      const Vec2 size{std::min(tile.x, box.max.x - x), std::min(tile.y, box.max.y - y)};
      // The last tile is cut, not squeezed: 250 pixels in tiles of 100 end with one of 50, whose u
      // runs from 0 to 0.5, or from 1 to 0.5 if flipped. v is 1 at the bottom, as it grows against
      // y.
      float left = 0, right = size.x / tile.x, bottom = 1, top = 1 - size.y / tile.y;
      if (_isFlippedX) left = 1, right = 1 - right;
      if (_isFlippedY) bottom = 0, top = 1 - top;
      const Vertex corners[] = {{place.Apply({x, y}), {left, bottom}, tint},
                                {place.Apply({x + size.x, y}), {right, bottom}, tint},
                                {place.Apply({x + size.x, y + size.y}), {right, top}, tint},
                                {place.Apply({x, y + size.y}), {left, top}, tint}};
      static constexpr uint16_t kQuad[] = {0, 1, 2, 0, 2, 3};
      painter.Triangles(*_picture, corners, kQuad, blend);
    }
}

void SpriteRenderer::Describe(Fields& fields) {
  Drawable::Describe(fields);
  fields("sprite", _picture);
  fields("size", _size);
  fields("tiled", _isTiled);
  fields("flipX", _isFlippedX);
  fields("flipY", _isFlippedY);
  fields("additive", _isAdditive);
  fields("unlit", _isUnlit);
}

}  // namespace seaside
