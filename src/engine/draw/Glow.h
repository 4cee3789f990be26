#pragma once
#include "engine/draw/Bloom.h"
#include "engine/draw/Pixels.h"

#include <cstdint>
#include <vector>

namespace seaside {

// The glow of a picture, calculated in a small copy. For pictures that the processor draws.
class Glow {
 public:
  static constexpr int kPoint = 4, kCell = 8;  // pixels across and down
  // The parts of a colour, in sixteenths.
  using Light = uint16_t __attribute__((vector_size(8)));

  Glow() = default;
  // For a picture of this size, which is lit in tiles of this length.
  Glow(int width, int height, int tile);
  // The mean colour of the picture there. Each thread may change points of its own.
  Light& Point(int x, int y) { return _points.At(x, y); }
  // Calculates the cells from the points.
  void Spread(const Bloom& bloom);
  // The light in the middle of each cell. There is one more on every side of all tiles.
  const Bitmap& Cells() const { return _cells; }

 private:
  struct Level {
    int width = 0, height = 0;
    std::vector<Light> lights = {};

    Light& At(int x, int y) { return lights[static_cast<size_t>(y) * width + x]; }
    const Light* Row(int y) const;  // beyond the edge, the nearest one
    void Shrink(const Level& from);
    void Grow(const Level& from, uint16_t kept);
  };
  using Levels = std::vector<Level>;  // each half as large as the one before
  static void Blur(Levels& levels, uint16_t kept);

  Level _points, _bright;
  Levels _around, _light;
  Bitmap _cells;
};

}  // namespace seaside
