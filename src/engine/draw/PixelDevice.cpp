#include "engine/draw/Glow.h"
#include "engine/draw/Pixels.h"
#include "engine/time/Crew.h"
#include "engine/time/Tasks.h"

#include <SDL2/SDL.h>

#include <algorithm>
#include <array>
#include <atomic>
#include <bit>
#include <cmath>
#include <cstring>
#include <optional>
#include <thread>
#include <utility>

namespace seaside {

namespace {

// All four parts of a colour, 16 bits each, in one number.
using Wide = uint64_t;
constexpr Wide kParts = 0x00FF00FF00FF00FF;

Wide Widen(Rgba color) {
  Wide wide = color;
  wide = (wide | wide << 16) & 0x0000FFFF0000FFFF;
  return (wide | wide << 8) & kParts;
}
Rgba Narrow(Wide wide) {
  wide = (wide | wide >> 8) & 0x0000FFFF0000FFFF;
  return static_cast<Rgba>(wide | wide >> 16);
}
// `part` is 0 to 256.
Wide Between(Wide a, Wide b, Wide part) { return (a * (256 - part) + b * part) >> 8 & kParts; }
// Each part times `share`/255.
Wide Times(Wide parts, Wide share) {
  const Wide product = parts * share + 0x0080008000800080;
  return (product + (product >> 8 & kParts)) >> 8 & kParts;
}
Wide Times(Wide a, Rgba b) {
  Wide result = 0;
  for (int part = 0; part < 4; ++part) {
    const Wide product = (a >> part * 16 & 255) * (b >> part * 8 & 255) + 128;
    result |= (product + (product >> 8)) >> 8 << part * 16;
  }
  return result;
}
// Sums that stop at 255.
Wide Plus(Wide a, Wide b) {
  const Wide sum = a + b, over = sum >> 8 & 0x0001000100010001;
  return (sum | over * 255) & kParts;
}

// Two neighbouring pixels side by side, for the long rows that nearly all of a picture consists of. Each part
// comes out as in Wide.
using PixelPair = uint16_t __attribute__((vector_size(16)));
using PairBytes = uint8_t __attribute__((vector_size(16)));
using PairHalves = uint64_t __attribute__((vector_size(16)));

constexpr uint64_t kTwice = 0x100000001;  // times a colour: two pixels of it

uint64_t Load(const Rgba* pixels) {
  uint64_t two;
  std::memcpy(&two, pixels, sizeof two);
  return two;
}
PixelPair Spread(uint64_t two) {
  const auto bytes = std::bit_cast<PairBytes>(PairHalves{two, 0});
  return std::bit_cast<PixelPair>(__builtin_shuffle(
      bytes, PairBytes{}, PairBytes{0, 16, 1, 17, 2, 18, 3, 19, 4, 20, 5, 21, 6, 22, 7, 23}));
}
uint64_t Gather(PixelPair pair) {
  using Bytes = uint8_t __attribute__((vector_size(8)));
  return std::bit_cast<uint64_t>(__builtin_convertvector(pair, Bytes));
}
PixelPair LeftOf(PixelPair a, PixelPair b) {
  return std::bit_cast<PixelPair>(
      __builtin_shuffle(std::bit_cast<PairHalves>(a), std::bit_cast<PairHalves>(b), PairHalves{0, 2}));
}
PixelPair RightOf(PixelPair a, PixelPair b) {
  return std::bit_cast<PixelPair>(
      __builtin_shuffle(std::bit_cast<PairHalves>(a), std::bit_cast<PairHalves>(b), PairHalves{1, 3}));
}
PixelPair Times(PixelPair a, PixelPair b) {
  const PixelPair product = a * b + 128;
  return (product + (product >> 8)) >> 8;
}
// Bilinear filtering: what two neighbours give to a point between them, by its place in 256 steps.
const std::array<PixelPair, 256> kShares = [] {
  std::array<PixelPair, 256> shares;
  for (uint16_t i = 0; i < 256; ++i) {
    const auto rest = static_cast<uint16_t>(256 - i);
    shares[i] = PixelPair{rest, rest, rest, rest, i, i, i, i};
  }
  return shares;
}();

constexpr size_t kThreadTiles = 8;  // fewer are not worth a thread
constexpr int kTile = 64;           // pixels across and down: a row has a bit for each in one number
constexpr int kStretch = 256;       // pixels until the place on the page is found anew: steps are rounded

uint64_t Mixed(uint64_t digest, uint64_t value) {
  digest = (digest ^ value) * 0x9E3779B97F4A7C15;
  return digest ^ digest >> 32;
}
uint64_t Digest(const Device::Point& point) {
  static_assert(sizeof point == 20);
  uint64_t parts[3] = {};
  std::memcpy(parts, &point, sizeof point);
  return Mixed(Mixed(Mixed(1, parts[0]), parts[1]), parts[2]);
}

// A value that changes evenly over the target.
struct Slope {
  double x, y, start;
  double At(double px, double py) const { return start + x * px + y * py; }
};

// The first pixel whose middle is not before this.
int FirstFrom(double at) {
  const double middle = std::clamp(at - 0.5, -1e6, 1e6);
  const int before = static_cast<int>(middle);
  return before + (before < middle);
}

class PixelDevice : public Device {
 public:
  PixelDevice(SDL_Window* window, int width, int height) : _window(window), _width(width), _height(height) {}

  int Width() const override { return _width; }
  int Height() const override { return _height; }
  void Resize(int width, int height) override {
    _width = width;
    _height = height;
  }

  int AddPage(int width, int height, Use use) override {
    Bitmap page(width, height);
    if (use == Use::Remade && Tasks::IsRunning())  // it is filled bit by bit
      Tasks::instance().Run(
          {},
          [memory = page.pixels.data(), bytes = page.pixels.size() * sizeof(Rgba)] {
            WarmClearMemory(memory, bytes);
          },
          nullptr);
    return AddPage(std::move(page), use);
  }
  int AddPage(Bitmap pixels, Use) override {
    _pages.push_back(std::move(pixels));
    _changes.push_back(0);
    return static_cast<int>(_pages.size()) - 1;
  }
  void UpdatePage(int page, int x, int y, int width, int height, const Rgba* pixels) override {
    if (!_triangles.empty()) Flush();
    ++_changes[page];
    for (int row = 0; row < height; ++row)
      std::memcpy(&_pages[page].At(x, y + row), pixels + static_cast<ptrdiff_t>(row) * width, width * 4u);
  }
  void RemovePage(int page) override {
    if (!_triangles.empty()) Flush();
    _pages[page] = {};
  }

  void SetTarget(int target) override {
    if (target != _target) Flush();  // the interface and what it covers are drawn in one go
    _target = target;
    if (target != kScreen || (_pages[0].width == _width && _pages[0].height == _height)) return;
    _pages[0] = Bitmap(_width, _height);
    _glow = Glow(_width, _height, kTile);
    _screen.clear();
  }
  void Clear(Color color) override {
    const auto byte = [&color](float part) {
      return static_cast<Rgba>(std::clamp(part, 0.f, 1.f) * 255 + 0.5f);
    };
    Forget();  // whatever it covers
    _background = Premultiply(byte(color.r) | byte(color.g) << 8 | byte(color.b) << 16 | byte(color.a) << 24);
  }
  // Only noted down. A frame is drawn tile by tile, on all cores, and from front to back: what others cover,
  // which is most of it, costs next to nothing.
  void Draw(int page, std::span<const Point> points, std::span<const int> indices) override {
    if (_pages[page].pixels.empty() || page == _target) return;
    for (size_t i = 0; i + 2 < indices.size(); i += 3) {
      const Point &a = points[indices[i]], &b = points[indices[i + 1]], &c = points[indices[i + 2]];
      const bool isBox = i + 5 < indices.size() && indices[i + 3] == indices[i] &&
                         indices[i + 4] == indices[i + 2] && IsBox(a, b, c, points[indices[i + 5]]);
      _triangles.push_back({page, a, b, c, isBox});
      if (isBox) i += 3;
    }
  }
  void AddGlow(const Bloom& bloom) override {
    _bloom = bloom;
    _glowing = static_cast<int>(_triangles.size());
  }
  void Present() override {
    Flush();
    SDL_Surface* shown = _window ? SDL_GetWindowSurface(_window) : nullptr;
    if (!shown || _pages[0].pixels.empty()) return;
    Rgba pixels[kTile * kTile];
    SDL_Surface* lit =
        SDL_CreateRGBSurfaceWithFormatFrom(pixels, kTile, kTile, 32, kTile * 4, SDL_PIXELFORMAT_RGBA32);
    SDL_SetSurfaceBlendMode(lit, SDL_BLENDMODE_NONE);
    const bool isBlank = !std::exchange(shown->userdata, this);  // the window has got another surface
    for (Tile& tile : _screen)
      if (std::exchange(tile.isNew, false) || isBlank) {
        CopyLit(tile, pixels, kTile);
        SDL_Rect from{0, 0, tile.width, tile.height}, to{tile.left, tile.top, 0, 0};
        SDL_BlitSurface(lit, &from, shown, &to);
      }
    SDL_FreeSurface(lit);
    SDL_UpdateWindowSurface(_window);
  }
  void Read(int target, std::vector<Rgba>& to) override {
    Flush();
    to.assign(_pages[target].pixels.begin(), _pages[target].pixels.end());
    if (target == kScreen)
      for (const Tile& tile : _screen)
        CopyLit(tile, &to[static_cast<size_t>(tile.top) * _pages[0].width + tile.left], _pages[0].width);
  }

 private:
  struct Triangle {
    int page;
    Point a, b, c;
    bool isBox = false;  // it stands for an upright rectangle, of which `a` and `c` are opposite corners
    uint64_t digest = 0;
  };
  // A part of the target.
  struct Tile {
    int left, top, width, height;
    std::vector<int> triangles = {};  // that reach it, the foremost last
    uint64_t shown = 0;               // the digest of those that could be seen when it was drawn
    size_t depth = 0;                 // how many these are
    bool isNew = false;               // the window doesn't show it yet
    uint64_t glow = 0;                // the digest of the glow that lies on it; 0 for none
    bool glows = false;               // what glows can be seen here, at least in part
    std::vector<Rgba> above = {};     // what covers the glow, if anything does
  };
  // Its pixels while they are drawn.
  struct Canvas {
    int left, top, right, bottom;
    int openRows = bottom - top;
    uint64_t open[kTile] = {};  // the pixels of each row that something may still show through
    Rgba pixels[kTile][kTile] = {};

    // Calls `fill` for each run of open pixels between two columns of the target. It returns the bits of
    // those that are covered now.
    template <class Fill>
    void FillRow(int y, int from, int to, const Fill& fill) {
      uint64_t& row = open[y - top];
      uint64_t rest = row & ~uint64_t{0} >> (kTile - (to - from)) << (from - left);
      if (rest == 0) return;
      while (rest != 0) {
        const int begin = std::countr_zero(rest), end = begin + std::countr_one(rest >> begin);
        rest &= rest + (uint64_t{1} << begin);  // without this run
        row ^= fill(begin, end, pixels[y - top]);
      }
      if (row == 0) --openRows;
    }
  };

  void Flush() {
    if (_triangles.empty() && !_background) return;
    const int width = _pages[_target].width, height = _pages[_target].height;
    std::vector<Tile> others, &tiles = _target == kScreen ? _screen : others;
    if (tiles.empty())
      for (int top = 0; top < height; top += kTile)
        for (int left = 0; left < width; left += kTile)
          tiles.push_back({left, top, std::min(kTile, width - left), std::min(kTile, height - top)});
    SortInto(tiles, width, height);
    std::vector<Tile*> changed;  // much of a room stands still
    for (Tile& tile : tiles)
      if (tile.shown != DigestOf(tile)) changed.push_back(&tile);
    std::atomic<size_t> next = 0;
    _crew.Run(std::clamp<size_t>(changed.size() / kThreadTiles, 1, _cores), [&](size_t) {
      for (size_t i = next++; i < changed.size(); i = next++) DrawTile(*changed[i]);
    });
    if (_target == kScreen && (!changed.empty() || _bloom != _lastBloom)) SpreadGlow();
    ++_changes[_target];
    Forget();
  }

  void SortInto(std::vector<Tile>& tiles, int width, int height) {
    const int across = (width + kTile - 1) / kTile;
    for (Tile& tile : tiles) tile.triangles.clear();
    for (size_t i = 0; i < _triangles.size(); ++i) {
      auto& [page, a, b, c, isBox, digest] = _triangles[i];
      const auto [above, below] = std::minmax({a.position.y, b.position.y, c.position.y});
      const auto [before, behind] = std::minmax({a.position.x, b.position.x, c.position.x});
      const int top = std::max(FirstFrom(above), 0), bottom = std::min(FirstFrom(below), height);
      const int left = std::max(FirstFrom(before), 0), right = std::min(FirstFrom(behind), width);
      if (top >= bottom || left >= right) continue;
      if (_target == kScreen)  // the others are always drawn anew
        digest =
            Mixed(Mixed(2 * page + isBox, _changes[page]), Mixed(Mixed(Digest(a), Digest(b)), Digest(c)));
      for (int y = top / kTile; y <= (bottom - 1) / kTile; ++y)
        for (int x = left / kTile; x <= (right - 1) / kTile; ++x)
          tiles[y * across + x].triangles.push_back(static_cast<int>(i));
    }
  }

  // Of as many triangles, from the foremost on, as could be seen when it was drawn: what moves behind a tree
  // changes nothing.
  uint64_t DigestOf(const Tile& tile) const {
    uint64_t digest = _bloom.intensity > 0 ? 1 : 2;
    const size_t count = tile.triangles.size();
    for (size_t i = 0; i < std::min(tile.depth, count); ++i) {
      const int index = tile.triangles[count - 1 - i];
      digest = Mixed(digest, _triangles[index].digest ^ (index < _glowing));
    }
    // Behind them is the background, or what was there before.
    if (tile.depth > count) digest = Mixed(digest, _background ? *_background : ~uint64_t{_changes[_target]});
    return digest;
  }

  void Forget() {
    _background.reset();
    _triangles.clear();
    _bloom = {};
    _glowing = 0;
  }

  // From front to back, until nothing more can be seen.
  void DrawTile(Tile& tile) {
    Canvas canvas{tile.left, tile.top, tile.left + tile.width, tile.top + tile.height};
    std::fill_n(canvas.open, tile.height, ~uint64_t{0} >> (kTile - tile.width));
    size_t behind = tile.triangles.size();
    const auto drawFrom = [&](int first) {
      for (; canvas.openRows > 0 && behind > 0 && tile.triangles[behind - 1] >= first; --behind) {
        const auto& [page, a, b, c, isBox, digest] = _triangles[tile.triangles[behind - 1]];
        isBox ? FillBox(_pages[page], a, c, canvas) : Fill(_pages[page], a, b, c, canvas);
      }
    };
    drawFrom(_glowing);
    tile.glows = _bloom.intensity > 0 && canvas.openRows > 0;
    tile.above.clear();
    if (tile.glows && behind < tile.triangles.size())
      tile.above.assign(canvas.pixels[0], canvas.pixels[0] + kTile * kTile);
    drawFrom(0);
    tile.depth = tile.triangles.size() - behind + (canvas.openRows > 0);
    for (int y = 0; y < tile.height; ++y) {
      Rgba *row = canvas.pixels[y], *before = &_pages[_target].At(tile.left, tile.top + y);
      for (uint64_t open = canvas.open[y]; open != 0; open &= open - 1) {
        const int x = std::countr_zero(open);
        row[x] = Under(row[x], Widen(_background.value_or(before[x])));
      }
      std::copy_n(row, tile.width, before);
    }
    if (_bloom.intensity > 0) TellGlow(tile, canvas);
    tile.shown = DigestOf(tile);
    tile.isNew = true;
  }

  // Gives the glow the mean colours of what is seen below the interface.
  void TellGlow(const Tile& tile, const Canvas& canvas) {
    constexpr int kPoint = Glow::kPoint;
    const auto sum = [](const Rgba* pixels) {
      PixelPair pairs{};
      for (int y = 0; y < kPoint; ++y, pixels += kTile)
        pairs += Spread(Load(pixels)) + Spread(Load(pixels + 2));
      const auto halves = std::bit_cast<std::array<Glow::Light, 2>>(pairs);
      return halves[0] + halves[1];
    };
    for (int y = 0; y < canvas.bottom - canvas.top; y += kPoint)
      for (int x = 0; x < canvas.right - canvas.left; x += kPoint) {
        Glow::Light& point = _glow.Point((tile.left + x) / kPoint, (tile.top + y) / kPoint);
        point = tile.glows ? sum(&canvas.pixels[y][x]) : Glow::Light{};
        if (tile.above.empty()) continue;
        const Glow::Light above = sum(&tile.above[static_cast<size_t>(y) * kTile + x]);
        constexpr int kFull = 255 * kPoint * kPoint;
        const int seen = kFull - above[3];
        if (seen == kFull) continue;
        for (int part = 0; part < 3; ++part)
          point[part] = static_cast<uint16_t>(
              seen == 0 ? 0 : std::clamp((point[part] - above[part]) * kFull / seen, 0, kFull));
      }
  }

  void SpreadGlow() {
    if (_bloom.intensity > 0) _glow.Spread(_bloom);
    _lastBloom = _bloom;
    for (Tile& tile : _screen) {
      uint64_t digest = 0;
      for (int y = 0; tile.glows && y < kCells; ++y)
        for (int x = 0; x < kCells; x += 2) digest = Mixed(digest, Load(CellsOf(tile, y) + x));
      if (std::exchange(tile.glow, digest) != digest) tile.isNew = true;
    }
  }

  // Across and down, those whose middles lie in a tile, and their neighbours.
  static constexpr int kCells = kTile / Glow::kCell + 2;
  const Rgba* CellsOf(const Tile& tile, int y) const {
    const Bitmap& cells = _glow.Cells();
    return &cells.pixels[static_cast<size_t>(tile.top / Glow::kCell + y) * cells.width +
                         tile.left / Glow::kCell];
  }

  // The tile with its glow, which adds less to what is bright, and nothing to what lies above.
  void CopyLit(const Tile& tile, Rgba* to, int pitch) const {
    for (int y = 0; y < tile.height; ++y, to += pitch) {
      Rgba row[kTile] = {};
      std::copy_n(&_pages[0].pixels[static_cast<size_t>(tile.top + y) * _pages[0].width + tile.left],
                  tile.width, row);
      if (tile.glow != 0) AddLight(tile, y, row);
      std::copy_n(row, tile.width, to);
    }
  }
  void AddLight(const Tile& tile, int y, Rgba* row) const {
    // A pixel's middle lies between those of two cells. Here and below, shares are sixteenths of a cell.
    constexpr int kCell = Glow::kCell;
    const int above = (y + kCell / 2) / kCell;
    const auto down = static_cast<uint16_t>((y + kCell / 2) % kCell * 2 + 1);
    const Rgba *upper = CellsOf(tile, above), *lower = CellsOf(tile, above + 1);
    for (int cell = 0; cell < kCells - 1; ++cell) {
      const uint64_t uppers = Load(upper + cell), lowers = Load(lower + cell);
      if ((uppers | lowers) == 0) continue;
      const PixelPair both = Spread(uppers) * static_cast<uint16_t>(16 - down) + Spread(lowers) * down;
      const PixelPair left = LeftOf(both, both), right = RightOf(both, both);
      const int begin = cell * kCell - kCell / 2;
      for (int x = std::max(begin, 0); x < std::min(begin + kCell, tile.width); x += 2) {
        const auto a = static_cast<uint16_t>((x - begin) * 2 + 1), b = static_cast<uint16_t>(a + 2);
        const PixelPair across{a, a, a, a, b, b, b, b};
        const PixelPair light = (left * (16 - across) + right * across) >> 8;
        const PixelPair pixels = Spread(Load(row + x));
        PixelPair white = pixels * 0 + 255;  // what a white picture would look like
        if (!tile.above.empty()) {
          const PixelPair covers = Spread(Load(&tile.above[static_cast<size_t>(y) * kTile + x]));
          const PixelPair seen = 255 - __builtin_shuffle(covers, PixelPair{3, 3, 3, 3, 7, 7, 7, 7}) + covers;
          white = seen < 255 ? seen : 255;
        }
        const uint64_t lit = Gather(pixels + Times(light, white > pixels ? white - pixels : 0));
        std::memcpy(row + x, &lit, sizeof lit);
      }
    }
  }

  static Rgba Under(Rgba above, Wide color) {
    const Wide alpha = above >> 24;
    return alpha == 255 ? above : Narrow(Plus(Widen(above), Times(color, 255 - alpha)));
  }

  // Whether these corners, one after the other, are those of an upright rectangle in one colour that shows an
  // upright part of the page. Most pictures are.
  static bool IsBox(const Point& a, const Point& b, const Point& c, const Point& d) {
    const auto isUpright = [](Vec2 a, Vec2 b, Vec2 c, Vec2 d) {
      return a.y == b.y && b.x == c.x && c.y == d.y && d.x == a.x;
    };
    const auto isUprightBoth = [&](const Point& a, const Point& b, const Point& c, const Point& d) {
      return isUpright(a.position, b.position, c.position, d.position) && isUpright(a.uv, b.uv, c.uv, d.uv);
    };
    return a.color == b.color && a.color == c.color && a.color == d.color &&
           (isUprightBoth(a, b, c, d) || isUprightBoth(b, c, d, a));
  }

  // Rasterises the rectangle between two opposite corners. Its pixels are those whose middle lies inside.
  static void FillBox(const Bitmap& page, const Point& a, const Point& c, Canvas& canvas) {
    const auto [left, right] = std::minmax(a.position.x, c.position.x);
    const auto [above, below] = std::minmax(a.position.y, c.position.y);
    const int start = std::max(FirstFrom(left), canvas.left / kStretch * kStretch);
    const int from = std::max(start, canvas.left), to = std::min(FirstFrom(right), canvas.right);
    const int top = std::max(FirstFrom(above), canvas.top),
              bottom = std::min(FirstFrom(below), canvas.bottom);
    if (from >= to || top >= bottom) return;
    // Where pixels lie on the page, with sixteen bits behind the point, from the middle of its first pixel.
    const double across = 65536.0 * page.width * (c.uv.x - a.uv.x) / (c.position.x - a.position.x);
    const double down = 65536.0 * page.height * (c.uv.y - a.uv.y) / (c.position.y - a.position.y);
    const double firstU = 65536.0 * page.width * a.uv.x - 32768 + (start + 0.5 - a.position.x) * across;
    const double firstV = 65536.0 * page.height * a.uv.y - 32768 + (0.5 - a.position.y) * down;
    const auto step = static_cast<int64_t>(across);
    const int64_t u = static_cast<int64_t>(firstU) + step * (canvas.left - start);
    const auto [least, most] =
        std::minmax({u + step * (from - canvas.left), u + step * (to - 1 - canvas.left)});
    const bool isInner = least >= 0 && most >> 16 < page.width - 1;
    const bool hasEvenParts = step > 0 && (kEven - 1) * step <= (kEvenTexels - 2) << 16;
    const auto row = [&page](int64_t at) {
      return &page.pixels[static_cast<size_t>(std::clamp<int64_t>(at, 0, page.height - 1)) * page.width];
    };
    for (int y = top; y < bottom; ++y) {
      const auto v = static_cast<int64_t>(firstV + y * down);
      const Rgba *upper = row(v >> 16), *lower = row((v >> 16) + 1);
      canvas.FillRow(y, from, to, [&](int x, int end, Rgba* pixels) {
        uint64_t covered = 0;
        const int pairsEnd = isInner ? end - (end - x) % 2 : x;
        for (int next; x < pairsEnd; x = next) {
          next = std::min(x + kEven, pairsEnd);
          const int64_t texel = (u + step * x) >> 16;
          if (hasEvenParts && next == x + kEven && texel + kEvenTexels <= page.width &&
              IsEven(upper + texel, lower + texel)) {
            covered |= FillEven(upper[texel], a.color, pixels + x) << x;
            continue;
          }
          for (int i = x; i < next; i += 2)
            covered |= FillPair(upper, lower, static_cast<uint16_t>(v >> 8 & 255), u + step * i,
                                u + step * (i + 1), a.color, pixels + i)
                       << i;
        }
        for (; x < end; ++x) covered |= FillOne(Sample(page, u + step * x, v), a.color, pixels + x) << x;
        return covered;
      });
    }
  }

  // Most of a picture is even: this many pixels show at most so many of a row of the page.
  static constexpr int kEven = 8, kEvenTexels = 12;
  static bool IsEven(const Rgba* upper, const Rgba* lower) {
    uint64_t differences = 0;
    const uint64_t color = *upper * kTwice;
    for (int i = 0; i < kEvenTexels; i += 2)
      differences |= (Load(upper + i) ^ color) | (Load(lower + i) ^ color);
    return differences == 0;
  }
  // These return the bits of the pixels that are covered now.
  static uint64_t FillEven(Rgba texel, Rgba color, Rgba* to) {
    if (texel == 0) return 0;
    uint64_t covered = 0;
    for (int i = 0; i < kEven; i += 2) covered |= Put(Spread(texel * kTwice), color, to + i) << i;
    return covered;
  }
  // Two pixels between two rows of the page.
  static uint64_t FillPair(const Rgba* upperRow, const Rgba* lowerRow, uint16_t down, int64_t u,
                           int64_t nextU, Rgba color, Rgba* to) {
    const uint64_t upper = Load(upperRow + (u >> 16)), nextUpper = Load(upperRow + (nextU >> 16));
    const uint64_t lower = Load(lowerRow + (u >> 16)), nextLower = Load(lowerRow + (nextU >> 16));
    if ((upper | lower | nextUpper | nextLower) == 0) return 0;
    const auto up = static_cast<uint16_t>(256 - down);
    const PixelPair a = (Spread(upper) * up + Spread(lower) * down) >> 8;
    const PixelPair b = (Spread(nextUpper) * up + Spread(nextLower) * down) >> 8;
    const PixelPair c = a * kShares[u >> 8 & 255], d = b * kShares[nextU >> 8 & 255];
    const PixelPair paint = (LeftOf(c, d) + RightOf(c, d)) >> 8;
    return Put(paint, color, to);
  }
  static uint64_t FillOne(Wide texel, Rgba color, Rgba* to) {
    if (texel == 0) return 0;
    *to = Under(*to, color == ~Rgba{0} ? texel : Times(texel, color));
    return *to >> 24 == 255;
  }
  // Lays two pixels under what is there.
  static uint64_t Put(PixelPair paint, Rgba color, Rgba* to) {
    if (color != ~Rgba{0}) paint = Times(paint, Spread(color * kTwice));
    if (const uint64_t before = Load(to); before != 0) {
      const PixelPair above = Spread(before),
                      clear = 255 - __builtin_shuffle(above, PixelPair{3, 3, 3, 3, 7, 7, 7, 7});
      paint = above + Times(paint, clear);
      paint |= (paint >> 8) * 255;  // what goes beyond 255 stops there
    }
    const uint64_t pixels = Gather(paint);
    std::memcpy(to, &pixels, sizeof pixels);
    return uint64_t{(pixels >> 24 & 255) == 255} | uint64_t{pixels >> 56 == 255} << 1;
  }

  // Rasterises a triangle. Its pixels are those whose middle lies inside; one on an edge between two
  // triangles belongs to exactly one of them.
  static void Fill(const Bitmap& page, Point a, Point b, Point c, Canvas& canvas) {
    if (a.position.y > b.position.y) std::swap(a, b);
    if (b.position.y > c.position.y) std::swap(b, c);
    if (a.position.y > b.position.y) std::swap(a, b);
    const int top = std::max(FirstFrom(a.position.y), canvas.top);
    const int bottom = std::min(FirstFrom(c.position.y), canvas.bottom);
    if (top >= bottom) return;
    const Vec2 ab = b.position - a.position, ac = c.position - a.position;
    const double area = static_cast<double>(ab.x) * ac.y - static_cast<double>(ab.y) * ac.x;
    if (std::abs(area) < 1e-6) return;
    const auto slope = [&](double atA, double atB, double atC) {
      const double x = ((atB - atA) * ac.y - (atC - atA) * ab.y) / area;
      const double y = ((atC - atA) * ab.x - (atB - atA) * ac.x) / area;
      return Slope{x, y, atA - x * a.position.x - y * a.position.y};
    };
    // Sixteen bits behind the point, from the middle of the page's first pixel.
    const double width = page.width * 65536.0, height = page.height * 65536.0;
    const Slope u = slope(a.uv.x * width - 32768, b.uv.x * width - 32768, c.uv.x * width - 32768);
    const Slope v = slope(a.uv.y * height - 32768, b.uv.y * height - 32768, c.uv.y * height - 32768);
    const bool isPlain = a.color == b.color && a.color == c.color;
    Slope parts[4] = {};
    for (int part = 0; part < 4 && !isPlain; ++part) {
      const auto byte = [part](const Point& point) { return point.color >> part * 8 & 255; };
      parts[part] = slope(byte(a), byte(b), byte(c));
    }

    const auto edge = [](const Point& from, const Point& to, double y) {
      const double part = (y - from.position.y) / (static_cast<double>(to.position.y) - from.position.y);
      return from.position.x + part * (static_cast<double>(to.position.x) - from.position.x);
    };
    for (int y = top; y < bottom; ++y) {
      if (canvas.open[y - canvas.top] == 0) continue;
      const double middle = y + 0.5;
      double left = edge(a, c, middle);
      double right = middle < b.position.y ? edge(a, b, middle) : edge(b, c, middle);
      if (left > right) std::swap(left, right);
      const int start = std::max(FirstFrom(left), canvas.left / kStretch * kStretch);
      const int from = std::max(start, canvas.left), to = std::min(FirstFrom(right), canvas.right);
      if (from >= to) continue;
      const auto stepU = static_cast<int64_t>(u.x), stepV = static_cast<int64_t>(v.x);
      const auto atU = static_cast<int64_t>(u.At(start + 0.5, middle)) + stepU * (canvas.left - start);
      const auto atV = static_cast<int64_t>(v.At(start + 0.5, middle)) + stepV * (canvas.left - start);
      const auto isWithin = [&](int64_t at, int64_t step, int size) {
        const int64_t first = at + step * (from - canvas.left), last = at + step * (to - 1 - canvas.left);
        return std::min(first, last) >= 0 && std::max(first, last) >> 16 < size - 1;
      };
      const bool isInner = isPlain && isWithin(atU, stepU, page.width) && isWithin(atV, stepV, page.height);
      const auto colorAt = [&](int x) {
        Rgba color = 0;
        for (int part = 0; part < 4; ++part) {
          const double mixed = parts[part].At(canvas.left + x + 0.5, middle);
          color |= static_cast<Rgba>(std::clamp(mixed, 0.0, 255.0) + 0.5) << part * 8;
        }
        return color;
      };
      canvas.FillRow(y, from, to, [&](int x, int end, Rgba* pixels) {
        uint64_t covered = 0;
        for (; isInner && x + 1 < end; x += 2) {
          const auto u = static_cast<int>(atU + x * stepU), v = static_cast<int>(atV + x * stepV);
          covered |= FillPair(page, u, v, u + static_cast<int>(stepU), v + static_cast<int>(stepV), a.color,
                              pixels + x)
                     << x;
        }
        for (; x < end; ++x)
          covered |= FillOne(Sample(page, atU + x * stepU, atV + x * stepV), isPlain ? a.color : colorAt(x),
                             pixels + x)
                     << x;
        return covered;
      });
    }
  }

  // Two pixels anywhere within the page.
  static uint64_t FillPair(const Bitmap& page, int u, int v, int nextU, int nextV, Rgba color, Rgba* to) {
    const auto texel = [&page](int u, int v) {
      return &page.pixels[static_cast<size_t>(v >> 16) * page.width + (u >> 16)];
    };
    const Rgba *first = texel(u, v), *second = texel(nextU, nextV);
    const uint64_t upper = Load(first), lower = Load(first + page.width);
    const uint64_t nextUpper = Load(second), nextLower = Load(second + page.width);
    if ((upper | lower | nextUpper | nextLower) == 0) return 0;
    const PixelPair across = kShares[u >> 8 & 255], nextAcross = kShares[nextU >> 8 & 255];
    const PixelPair a = Spread(upper) * across, b = Spread(nextUpper) * nextAcross;
    const PixelPair c = Spread(lower) * across, d = Spread(nextLower) * nextAcross;
    const PixelPair &down = kShares[v >> 8 & 255], &nextDown = kShares[nextV >> 8 & 255];
    const PixelPair paint = (((LeftOf(a, b) + RightOf(a, b)) >> 8) * LeftOf(down, nextDown) +
                             ((LeftOf(c, d) + RightOf(c, d)) >> 8) * RightOf(down, nextDown)) >>
                            8;
    return Put(paint, color, to);
  }

  // The mean of the four nearest pixels, by nearness.
  static Wide Sample(const Bitmap& page, int64_t u, int64_t v) {
    const auto within = [](int64_t at, int size) {
      return static_cast<int>(std::clamp<int64_t>(at, 0, size - 1));
    };
    const int left = within(u >> 16, page.width), right = within((u >> 16) + 1, page.width);
    const int above = within(v >> 16, page.height), below = within((v >> 16) + 1, page.height);
    const Rgba* upper = &page.pixels[static_cast<size_t>(above) * page.width];
    const Rgba* lower = &page.pixels[static_cast<size_t>(below) * page.width];
    if (upper[left] == upper[right] && upper[left] == lower[left] && upper[left] == lower[right])
      return Widen(upper[left]);
    const Wide acrossU = u >> 8 & 255, acrossV = v >> 8 & 255;
    return Between(Between(Widen(upper[left]), Widen(upper[right]), acrossU),
                   Between(Widen(lower[left]), Widen(lower[right]), acrossU), acrossV);
  }

  SDL_Window* _window;
  int _width, _height;
  int _target = kScreen;
  std::vector<Bitmap> _pages{1};      // the first is the screen
  std::vector<uint32_t> _changes{0};  // of each page, counted
  // What waits to be drawn on the target.
  std::optional<Rgba> _background;
  std::vector<Triangle> _triangles;
  Bloom _bloom;
  int _glowing = 0;  // this and the later triangles lie above the glow

  const size_t _cores = std::max(std::thread::hardware_concurrency(), 1u);  // to ask takes a while
  Crew _crew;
  std::vector<Tile> _screen;
  Glow _glow;  // of the screen
  Bloom _lastBloom;
};

}  // namespace

std::unique_ptr<Device> Device::MakeSoftware(SDL_Window* window, int width, int height) {
  SDL_SetHint(SDL_HINT_FRAMEBUFFER_ACCELERATION, "0");  // else the finished picture goes through OpenGL
  return std::make_unique<PixelDevice>(window, width, height);
}

}  // namespace seaside
