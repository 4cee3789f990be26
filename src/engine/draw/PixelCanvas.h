#pragma once
#include "engine/base/Vector.h"
#include "engine/draw/PictureComposer.h"

#include <vector>

namespace seaside {

// A picture that is being drawn: RGBA with straight alpha. It remembers which area has paint and skips the
// rest.
class PixelCanvas {
 public:
  // How a layer is combined with what is below it: drawn over it, drawn only on existing paint, or erasing
  // it.
  enum class Mode { Over, Inside, Cut };

  PixelCanvas(int width, int height);
  int Width() const;
  int Height() const;
  // The finished picture. Transparent pixels get the colour of their neighbours, so that scaling the picture
  // adds no dark edges.
  Surface Take();

  void Put(const PixelCanvas& above, float opacity, Mode mode);
  void Put(Surface above, int left, int top, Mode mode);
  // Draws the unit circle, transformed by `place`, with colours from its middle to its edge. Needs an empty
  // canvas.
  void DrawGlow(const std::vector<Color>& colors, const Affine& place);
  // Changes the main hue and keeps the shading. Greys and very different hues stay unchanged.
  void Recolor(Color tint);
  void Dye(Color dye);  // white becomes that colour, as on figures

 private:
  using Pixel = uint8_t[4];
  struct Area {
    int left = 0, top = 0, right = 0, bottom = 0;
  };
  static Pixel* Row(const Surface& surface, int y);
  Area AreaOf(const Affine& place, Vec2 min, Vec2 max) const;
  void Blend(const Surface& above, int left, int top, const Area& area, float opacity, Mode mode);
  template <class Change>
  void EachPixel(Change change);  // calls `change` for each pixel with paint

  Surface _surface;
  Area _painted;
};

}  // namespace seaside
