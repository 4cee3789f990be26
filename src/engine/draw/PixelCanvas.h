#pragma once
#include "engine/base/Vector.h"
#include "engine/draw/PictureComposer.h"

#include <array>
#include <vector>

namespace seaside {

// An image to be drawn at any size and angle: premultiplied, so that it can be averaged.
struct PixelImage {
  explicit PixelImage(const Surface& surface);
  PixelImage(int width, int height)
      : width(width), height(height), pixels(static_cast<size_t>(width * height)) {}
  PixelImage Halved() const;

  int width, height;  // with a clear pixel all around
  std::vector<std::array<float, 4>> pixels;
};

// A picture in the making: RGBA, straight alpha. Knows where it has paint, and leaves the rest alone.
class PixelCanvas {
 public:
  // How something meets what lies below it: over it, only where there is paint already, or taking paint away.
  enum class Mode { Over, Inside, Cut };

  PixelCanvas(int width, int height);
  int Width() const;
  int Height() const;
  // The finished picture. Clear pixels beside paint have its colour, so that smooth scaling leaves no dark
  // rim.
  Surface Take();

  void Put(const PixelCanvas& above, float opacity, Mode mode);
  void Put(Surface above, int left, int top, Mode mode);
  // `place` takes the image's pixels to the canvas. Both draw on an empty canvas.
  void Draw(const PixelImage& image, const Affine& place);
  // The unit circle by `place`, in colours from its middle to its edge.
  void DrawGlow(const std::vector<Color>& colors, const Affine& place);
  // Another hue, the same shading. Greys, and hues far from the main one, keep theirs.
  void Recolor(Color tint);
  void Dye(Color dye);  // what is white gets that colour, as on figures

 private:
  using Pixel = uint8_t[4];
  struct Area {
    int left = 0, top = 0, right = 0, bottom = 0;
  };
  static Pixel* Row(const Surface& surface, int y);
  Area AreaOf(const Affine& place, Vec2 min, Vec2 max) const;
  void Blend(const Surface& above, int left, int top, const Area& area, float opacity, Mode mode);
  template <class Change>
  void EachPixel(Change change);  // that has paint

  Surface _surface;
  Area _painted;
};

}  // namespace seaside
