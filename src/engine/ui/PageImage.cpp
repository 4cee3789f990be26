/*
 * Draws the page of a camera's target over the widget's box, tinted, as two triangles; without a
 * target it draws nothing.
 */
#include "engine/ui/PageImage.h"

#include "engine/draw/Painter.h"
#include "engine/draw/Screen.h"

namespace seaside {

REGISTER_COMPONENT(PageImage);

void PageImage::Draw(Painter& painter, const Box& box, const Affine& place, Color tint) {
  if (!_target) return;
  const Vertex vertices[] = {{place.Apply({box.min.x, box.max.y}), {0, 0}, tint},
                             {place.Apply(box.max), {1, 0}, tint},
                             {place.Apply({box.max.x, box.min.y}), {1, 1}, tint},
                             {place.Apply(box.min), {0, 1}, tint}};
  // Both triangles share the diagonal from the upper left corner, 0, to the lower right, 2.
  constexpr uint16_t kCorners[] = {0, 1, 2, 0, 2, 3};
  painter.PageTriangles(_target->Page(), vertices, kCorners);
}

}  // namespace seaside
