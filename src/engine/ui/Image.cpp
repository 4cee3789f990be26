/*
 * Draws a picture into its rectangle, first fitted to the picture's proportions if asked, then cut
 * or shortened to the fill amount.
 */
#include "engine/ui/Image.h"

#include "engine/base/Numbers.h"
#include "engine/draw/Painter.h"
#include "engine/scene/Fields.h"

namespace seaside {

namespace {

REGISTER_COMPONENT(Image);

}  // namespace

void Image::SetSprite(std::string_view id) {
  // Just the address is kept, so the picture must stay in place while the image uses it.
  _picture = id.empty() ? nullptr : &Pictures::instance().Get(id);
}

void Image::Describe(Fields& fields) {
  Widget::Describe(fields);
  fields("sprite", _picture);
  fields("fillAmount", _fillAmount);
  fields("keepsAspect", _keepsAspect);
}

void Image::Draw(Painter& painter, const Box& whole, const Affine& place, Color tint) {
  const Picture& picture = _picture ? *_picture : Pictures::instance().Get("white");
  Box box = whole;
  if (_keepsAspect && picture.size.x > 0 && picture.size.y > 0) {
    const Vec2 room = whole.Size();
    // A picture of 200 x 100 in a room of 100 x 100 is scaled by 0.5 to 100 x 50 and centred.
    const Vec2 size = picture.size * std::min(room.x / picture.size.x, room.y / picture.size.y);
    box = {whole.Center() - size * 0.5f, whole.Center() + size * 0.5f};
  }
  const float amount = Clamp01(_fillAmount);
  if (amount <= 0 || box.Size().x <= 0 || box.Size().y <= 0) return;
  if (amount >= 1) return painter.Fill(picture, box, place, tint);
  const float* border = picture.border;
  if (border[0] + border[1] + border[2] + border[3] > 0)
    return painter.Fill(picture, {box.min, {box.min.x + box.Size().x * amount, box.max.y}}, place, tint);
  // Position and picture coordinates share x, so a fill of 0.25 shows the left quarter unsqueezed.
  // The picture's y runs downwards, hence 1 - y.
  const auto corner = [&](float x, float y) {  // shares of the box, y up
    return Vertex{place.Apply(box.min + box.Size() * Vec2{x, y}), {x, 1 - y}, tint};
  };
  const Vertex corners[] = {corner(0, 0), corner(amount, 0), corner(amount, 1), corner(0, 1)};
  constexpr uint16_t kTriangles[] = {0, 1, 2, 0, 2, 3};
  painter.Triangles(picture, corners, kTriangles);
}

}  // namespace seaside
