#pragma once
#include "engine/draw/Pixels.h"
#include "engine/draw/TextureAtlas.h"

#include <vector>

namespace seaside {

// A picture with its mipmaps, the smaller copies for drawing from afar, as they lie together on a texture
// page. Large pictures have none: they are composed as they are seen.
struct Mipmaps {
  static constexpr int kBleed = 2;  // repeated edge pixels around each, so that neighbours never show

  Mipmaps() = default;
  // Of a picture that measures `size` picture pixels without its empty edges.
  Mipmaps(Bitmap picture, Vec2 size, bool isLarge = false);

  bool IsLarge() const { return levels.size() == 1; }
  // Notes in the picture where it and its mipmaps lie.
  void Show(Picture& picture, const TextureAtlas::Place& place) const;

  struct Level {
    int x, y, width, height;  // without its bleed
  };
  std::vector<Level> levels;
  Bitmap pixels;
  float density = 1;
  Box painted{{0, 0}, {1, 1}};  // see Picture
};

// Keeps only what has been painted on, and says which share of the whole that is.
Box Trim(Bitmap& pixels);

}  // namespace seaside
