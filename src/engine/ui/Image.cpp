#include "engine/ui/Image.h"

#include "engine/base/Numbers.h"
#include "engine/draw/Painter.h"
#include "engine/scene/Fields.h"

#include <numbers>

namespace seaside {

namespace {

REGISTER_COMPONENT(Image);

Box Part(const Box& box, FillFrom from, float amount) {
  Box part = box;
  const Vec2 size = box.Size() * amount;
  switch (from) {
    case FillFrom::Left:
      part.max.x = box.min.x + size.x;
      break;
    case FillFrom::Right:
      part.min.x = box.max.x - size.x;
      break;
    case FillFrom::Bottom:
      part.max.y = box.min.y + size.y;
      break;
    default:
      part.min.y = box.max.y - size.y;
      break;
  }
  return part;
}

// The part of the picture between these points, seen from the first; shares of the box, y up.
void DrawFan(Painter& painter, const Picture& picture, const Box& box, const Affine& place, Color tint,
             Vec2 first, const std::vector<Vec2>& rim) {
  std::vector<Vertex> vertices;
  std::vector<uint16_t> indices;
  const auto add = [&](Vec2 share) {
    vertices.push_back({place.Apply(box.min + box.Size() * share), {share.x, 1 - share.y}, tint});
  };
  add(first);
  for (const Vec2 share : rim) add(share);
  for (size_t i = 2; i < vertices.size(); ++i)
    for (const size_t corner : {size_t{0}, i - 1, i}) indices.push_back(static_cast<uint16_t>(corner));
  painter.Triangles(picture, vertices, indices);
}

std::vector<Vec2> Sector(float amount) {
  std::vector<Vec2> rim;
  const auto add = [&rim](float turn) {  // from the middle to the edge of the square
    const float angle = turn * 2 * std::numbers::pi_v<float>;
    const Vec2 way{std::sin(angle), std::cos(angle)};
    rim.push_back(Vec2{0.5f, 0.5f} + way * (0.5f / std::max(std::abs(way.x), std::abs(way.y))));
  };
  add(0);
  for (float corner = 0.125f; corner < amount; corner += 0.25f) add(corner);
  add(amount);
  return rim;
}

}  // namespace

std::vector<const char*> NamesOf(FillFrom) { return {"Left", "Right", "Bottom", "Top", "Clockwise"}; }

void Image::SetSprite(std::string_view id) {
  _picture = id.empty() ? nullptr : &Pictures::instance().Get(id);
}

void Image::Describe(Fields& fields) {
  Widget::Describe(fields);
  fields("sprite", _picture);
  fields("fillAmount", _fillAmount);
  fields("fillFrom", _fillFrom);
  fields("keepsAspect", _keepsAspect);
}

void Image::Draw(Painter& painter, const Box& whole, const Affine& place, Color tint) {
  const Picture& picture = _picture ? *_picture : Pictures::instance().Get("white");
  Box box = whole;
  if (_keepsAspect && picture.size.x > 0 && picture.size.y > 0) {
    const Vec2 room = whole.Size();
    const Vec2 size = picture.size * std::min(room.x / picture.size.x, room.y / picture.size.y);
    box = {whole.Center() - size * 0.5f, whole.Center() + size * 0.5f};
  }
  const float amount = Clamp01(_fillAmount);
  if (amount <= 0 || box.Size().x <= 0 || box.Size().y <= 0) return;
  if (amount >= 1) return painter.Fill(picture, box, place, tint);
  if (_fillFrom == FillFrom::Clockwise)
    return DrawFan(painter, picture, box, place, tint, {0.5f, 0.5f}, Sector(amount));
  const Box part = Part(box, _fillFrom, amount);
  const float* border = picture.border;
  if (border[0] + border[1] + border[2] + border[3] > 0) return painter.Fill(picture, part, place, tint);
  const Vec2 size = box.Size();
  const Vec2 low = (part.min - box.min) * Vec2{1 / size.x, 1 / size.y};
  const Vec2 high = (part.max - box.min) * Vec2{1 / size.x, 1 / size.y};
  DrawFan(painter, picture, box, place, tint, low, {{high.x, low.y}, high, {low.x, high.y}});
}

}  // namespace seaside
