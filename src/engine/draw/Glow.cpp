/*
 * Finds the light that the bright parts of a picture cast around them. The caller fills the
 * points; Spread blurs these to learn the surroundings of each part, keeps what exceeds them,
 * blurs that again and packs it into the cells. The constructor sets the sizes of all levels, so a
 * Glow fits one picture size and is used again for the next frame. Sums are in sixteenths of a
 * colour step.
 */
#include "engine/draw/Glow.h"

#include <algorithm>
#include <array>

namespace seaside {

namespace {

constexpr int kLevels = 4;
constexpr uint16_t kFull = 255 * 16;

}  // namespace

Glow::Glow(int width, int height, int tile) {
  const auto share = [&](int pixels) {
    const int across = (width + pixels - 1) / pixels, down = (height + pixels - 1) / pixels;
    return Level{across, down, std::vector<Light>(static_cast<size_t>(across) * down)};
  };
  _points = _bright = share(kPoint);
  for (int i = 0; i < kLevels; ++i) _light.push_back(share(kCell << i));
  _around = _light;
  // Rounds up to whole tiles and adds a cell on either side: 100 pixels in tiles of 64 become 128,
  // which makes 16 + 2 = 18 cells.
  const auto cells = [tile](int length) { return (length + tile - 1) / tile * tile / kCell + 2; };
  _cells = Bitmap(cells(width), cells(height));
}

const Glow::Light* Glow::Level::Row(int y) const {
  return &lights[static_cast<size_t>(std::clamp(y, 0, height - 1)) * width];
}

// Each light is the mean of four by four, in which the inner ones count three times as much: so what moves
// slowly doesn't jump from one to the next.
void Glow::Level::Shrink(const Level& from) {
  // The edge is repeated once to the left and twice to the right, because the last window of an
  // odd width reaches two beyond it. The sums fit into 16 bits: 8 * 4080 + 4 = 32644.
  std::vector<Light> columns(static_cast<size_t>(from.width) + 3);
  for (int y = 0; y < height; ++y) {
    const Light *a = from.Row(2 * y - 1), *b = from.Row(2 * y), *c = from.Row(2 * y + 1),
                *d = from.Row(2 * y + 2);
    for (int x = 0; x < from.width; ++x) columns[x + 1] = (a[x] + 3 * (b[x] + c[x]) + d[x] + 4) >> 3;
    columns[0] = columns[1];
    columns[from.width + 1] = columns[from.width + 2] = columns[from.width];
    const Light* four = columns.data();
    for (int x = 0; x < width; ++x, four += 2)
      At(x, y) = (four[0] + 3 * (four[1] + four[2]) + four[3] + 4) >> 3;
  }
}

// Adds `from`, which is half as large, to some eighths of what there was.
void Glow::Level::Grow(const Level& from, uint16_t kept) {
  std::vector<Light> columns(static_cast<size_t>(from.width) + 2);
  for (int y = 0; y < height; ++y) {
    // The larger light that covers a row counts three times as much as the next nearest: row 5
    // takes three parts of row 2 and one of row 3, row 4 takes its one part from row 1.
    const Light *near = from.Row(y / 2), *far = from.Row(y % 2 ? y / 2 + 1 : y / 2 - 1);
    for (int x = 0; x < from.width; ++x) columns[x + 1] = (3 * near[x] + far[x] + 2) >> 2;
    columns[0] = columns[1];
    columns[from.width + 1] = columns[from.width];
    for (int x = 0; x < width; ++x) {
      const Light grown = (3 * columns[x / 2 + 1] + columns[x % 2 ? x / 2 + 2 : x / 2] + 2) >> 2;
      const Light sum = (At(x, y) * kept >> 3) + grown;
      At(x, y) = sum < kFull ? sum : kFull;
    }
  }
}

void Glow::Blur(Levels& levels, uint16_t kept) {
  for (size_t i = 1; i < levels.size(); ++i) levels[i].Shrink(levels[i - 1]);
  // Goes from the coarsest level back to the finest, so that each passes on what it has just
  // received. With 0 kept, only the widest blur remains.
  for (size_t i = levels.size(); --i > 0;) levels[i - 1].Grow(levels[i], kept);
}

void Glow::Spread(const Bloom& bloom) {
  _around[0].Shrink(_points);
  Blur(_around, 0);
  std::array<uint16_t, 256> shine;  // by how far a part is above its surroundings
  // With a gain of 1, index 51 gives 0.2 squared, which is 163 of 4080, so weak light fades
  // quickly.
  for (size_t i = 0; i < shine.size(); ++i) {
    const float root = std::min(static_cast<float>(i) / 255 * bloom.Gain(), 1.f);
    shine[i] = static_cast<uint16_t>(root * root * kFull + 0.5f);
  }
  const auto part = [](float share) { return static_cast<uint16_t>(std::min(share, 1.f) * kFull); };
  const Color first = bloom.Start();
  const Light start{part(first.r), part(first.g), part(first.b)};
  constexpr uint16_t kAround = Bloom::kAround * 16;
  for (int y = 0; y < _points.height; ++y)
    for (int x = 0; x < _points.width; ++x) {
      const Light point = _points.At(x, y), least = (_around[0].At(x / 2, y / 2) * kAround >> 4) + start;
      // The parts are unsigned and would wrap around below 0, hence the comparison. The shift
      // makes them an index into `shine`.
      const Light above = (point > least ? point - least : 0) >> 4;
      _bright.At(x, y) = Light{shine[above[0]], shine[above[1]], shine[above[2]]};
    }
  Level& light = _light[0];
  light.Shrink(_bright);
  Blur(_light, 4);
  for (int y = 0; y < _cells.height; ++y) {
    const Light* row = light.Row(y - 1);
    for (int x = 0; x < _cells.width; ++x) {
      const Light cell = row[std::clamp(x - 1, 0, light.width - 1)] >> 4;
      _cells.At(x, y) = cell[0] | Rgba{cell[1]} << 8 | Rgba{cell[2]} << 16;
    }
  }
}

}  // namespace seaside
