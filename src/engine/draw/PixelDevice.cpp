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
#include <thread>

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
  const auto bytes = std::bit_cast<PairBytes>(pair);
  return std::bit_cast<PairHalves>(
      __builtin_shuffle(bytes, PairBytes{0, 2, 4, 6, 8, 10, 12, 14, 0, 2, 4, 6, 8, 10, 12, 14}))[0];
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

constexpr double kThreadArea = 250000;     // fewer pixels are not worth a thread
constexpr int kRows = 48, kColumns = 256;  // of a tile: what a thread draws at a time stays in its cache

uint64_t Mixed(uint64_t digest, uint64_t value) {
  digest = (digest ^ value) * 0x9E3779B97F4A7C15;
  return digest ^ digest >> 32;
}
uint64_t DigestOf(const Device::Point& point) {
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
int FirstFrom(double at) { return static_cast<int>(std::ceil(std::clamp(at - 0.5, -1e6, 1e6))); }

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
    Flush();
    ++_changes[page];
    for (int row = 0; row < height; ++row)
      std::memcpy(&_pages[page].At(x, y + row), pixels + static_cast<ptrdiff_t>(row) * width, width * 4u);
  }
  void RemovePage(int page) override {
    Flush();
    _pages[page] = {};
  }

  void SetTarget(int target) override {
    if (target != _target) Flush();  // the interface and what it covers are drawn in one go
    _target = target;
    if (target != kScreen || (_pages[0].width == _width && _pages[0].height == _height)) return;
    _pages[0] = Bitmap(_width, _height);
    _shown.clear();
  }
  void Clear(Color color) override {
    const auto byte = [&color](float part) {
      return static_cast<Rgba>(std::clamp(part, 0.f, 1.f) * 255 + 0.5f);
    };
    Forget();  // whatever it covers
    _calls.push_back(
        {kNoPage, 0, 0,
         Premultiply(byte(color.r) | byte(color.g) << 8 | byte(color.b) << 16 | byte(color.a) << 24)});
  }
  // Only noted down. A frame is drawn tile by tile, on all cores, and from front to back: what others cover,
  // which is most of it, costs next to nothing.
  void Draw(int page, std::span<const Point> points, std::span<const int> indices) override {
    if (_pages[page].pixels.empty() || page == _target) return;
    const auto first = static_cast<int>(_points.size());
    _points.insert(_points.end(), points.begin(), points.end());
    for (size_t i = 0; i + 2 < indices.size(); i += 3) {
      const Vec2 corner = points[indices[i]].position, ab = points[indices[i + 1]].position - corner,
                 ac = points[indices[i + 2]].position - corner;
      _area += std::abs(ab.x * ac.y - ab.y * ac.x) / 2;
    }
    const size_t begin = _indices.size();
    for (const int index : indices) _indices.push_back(first + index);
    _calls.push_back({page, begin, _indices.size() - indices.size() % 3, 0});
  }
  void Present() override {
    Flush();
    SDL_Surface* shown = _window ? SDL_GetWindowSurface(_window) : nullptr;
    if (!shown || _pages[0].pixels.empty()) return;
    SDL_Surface* drawn =
        SDL_CreateRGBSurfaceWithFormatFrom(_pages[0].pixels.data(), _pages[0].width, _pages[0].height, 32,
                                           _pages[0].width * 4, SDL_PIXELFORMAT_RGBA32);
    SDL_SetSurfaceBlendMode(drawn, SDL_BLENDMODE_NONE);
    SDL_BlitSurface(drawn, nullptr, shown, nullptr);
    SDL_FreeSurface(drawn);
    SDL_UpdateWindowSurface(_window);
  }
  void Read(int target, std::vector<Rgba>& to) override {
    Flush();
    to.assign(_pages[target].pixels.begin(), _pages[target].pixels.end());
  }

 private:
  static constexpr int kNoPage = -1;
  struct Call {
    int page;  // none clears the target
    size_t begin, end;
    Rgba color;
  };

  struct Tile {
    int left, top, right, bottom;
  };

  void Flush() {
    if (_calls.empty()) return;
    const int width = _pages[_target].width, height = _pages[_target].height;
    const double most = std::min<double>(std::thread::hardware_concurrency(), height / kRows);
    const auto threads = static_cast<size_t>(std::max(std::min(std::ceil(_area / kThreadArea), most), 1.0));
    while (_drawn.size() < threads) _drawn.emplace_back(kColumns, kRows);
    const int across = (width + kColumns - 1) / kColumns, count = across * ((height + kRows - 1) / kRows);
    if (_target == kScreen)
      FindChanges(width, height, across, count);
    else
      _isSame.assign(count, false);
    std::atomic<int> next = 0;
    _crew.Run(threads, [&](size_t thread) {
      for (int i = next++; i < count; i = next++) {
        const int left = i % across * kColumns, top = i / across * kRows;
        if (!_isSame[i])
          DrawTile({left, top, std::min(left + kColumns, width), std::min(top + kRows, height)},
                   _drawn[thread]);
      }
    });
    ++_changes[_target];
    Forget();
  }

  // Finds the tiles of the screen that would come out as they are. Much of a room stands still.
  void FindChanges(int width, int height, int across, size_t count) {
    const bool isWhole = _calls.front().page == kNoPage;  // what was there before doesn't show through
    _digests.assign(count, isWhole ? Mixed(1, _calls.front().color) : 0);
    for (const Call& call : _calls) {
      const uint64_t page = call.page == kNoPage ? 0 : Mixed(call.page, _changes[call.page]);
      for (size_t k = call.begin; k < call.end; k += 3) {
        const Point &a = _points[_indices[k]], &b = _points[_indices[k + 1]], &c = _points[_indices[k + 2]];
        const auto [above, below] = std::minmax({a.position.y, b.position.y, c.position.y});
        const auto [before, behind] = std::minmax({a.position.x, b.position.x, c.position.x});
        const int top = std::max(FirstFrom(above), 0), bottom = std::min(FirstFrom(below), height);
        const int left = std::max(FirstFrom(before), 0), right = std::min(FirstFrom(behind), width);
        if (top >= bottom || left >= right) continue;
        const uint64_t triangle = Mixed(Mixed(Mixed(page, DigestOf(a)), DigestOf(b)), DigestOf(c));
        for (int y = top / kRows; y <= (bottom - 1) / kRows; ++y)
          for (int x = left / kColumns; x <= (right - 1) / kColumns; ++x) {
            uint64_t& digest = _digests[y * across + x];
            digest = Mixed(digest, triangle);
          }
      }
    }
    _shown.resize(count);
    _isSame.resize(count);
    for (size_t tile = 0; tile < count; ++tile) {
      _isSame[tile] = _digests[tile] == (isWhole ? _shown[tile] : 0);
      if (!_isSame[tile]) _shown[tile] = isWhole ? _digests[tile] : 0;
    }
  }

  void Forget() {
    _calls.clear();
    _points.clear();
    _indices.clear();
    _area = 0;
  }

  // With whatever was there before below all.
  void DrawTile(const Tile& tile, Bitmap& drawn) {
    Bitmap& target = _pages[_target];
    const int width = tile.right - tile.left;
    std::fill(drawn.pixels.begin(), drawn.pixels.end(), 0);
    for (size_t i = _calls.size(); i-- > 0;) {
      const Call& call = _calls[i];
      if (call.page == kNoPage)
        for (int y = tile.top; y < tile.bottom; ++y) std::fill_n(&target.At(tile.left, y), width, call.color);
      else
        for (size_t k = call.end; k > call.begin; k -= 3)
          Fill(_pages[call.page], _points[_indices[k - 3]], _points[_indices[k - 2]],
               _points[_indices[k - 1]], drawn, tile);
    }
    for (int y = tile.top; y < tile.bottom; ++y) {
      const Rgba* above = &drawn.At(0, y - tile.top);
      Rgba* pixel = &target.At(tile.left, y);
      for (int x = 0; x < width; ++x, ++pixel, ++above)
        if (*above != 0) *pixel = Under(*above, Widen(*pixel));
    }
  }

  static Rgba Under(Rgba above, Wide color) {
    const Wide alpha = above >> 24;
    return alpha == 255 ? above : Narrow(Plus(Widen(above), Times(color, 255 - alpha)));
  }

  // Rasterises a triangle. Its pixels are those whose middle lies inside; one on an edge between two
  // triangles belongs to exactly one of them.
  static void Fill(const Bitmap& page, Point a, Point b, Point c, Bitmap& drawn, const Tile& tile) {
    const auto [before, behind] = std::minmax({a.position.x, b.position.x, c.position.x});
    if (FirstFrom(before) >= tile.right || FirstFrom(behind) <= tile.left) return;
    if (a.position.y > b.position.y) std::swap(a, b);
    if (b.position.y > c.position.y) std::swap(b, c);
    if (a.position.y > b.position.y) std::swap(a, b);
    const int top = std::max(FirstFrom(a.position.y), tile.top);
    const int bottom = std::min(FirstFrom(c.position.y), tile.bottom);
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
      const double middle = y + 0.5;
      double left = edge(a, c, middle);
      double right = middle < b.position.y ? edge(a, b, middle) : edge(b, c, middle);
      if (left > right) std::swap(left, right);
      const int from = std::max(FirstFrom(left), tile.left), to = std::min(FirstFrom(right), tile.right);
      if (from >= to) continue;
      auto atU = static_cast<int64_t>(u.At(from + 0.5, middle)),
           atV = static_cast<int64_t>(v.At(from + 0.5, middle));
      const auto stepU = static_cast<int64_t>(u.x), stepV = static_cast<int64_t>(v.x);
      Rgba* pixel = &drawn.At(from - tile.left, y - tile.top);
      int x = from;
      const int64_t lastU = atU + stepU * (to - from - 1), lastV = atV + stepV * (to - from - 1);
      if (isPlain && std::min(atU, lastU) >= 0 && std::max(atU, lastU) >> 16 < page.width - 1 &&
          std::min(atV, lastV) >= 0 && std::max(atV, lastV) >> 16 < page.height - 1) {
        const int pairs = (to - from) / 2;
        FillPairs(page, static_cast<int>(atU), static_cast<int>(atV), static_cast<int>(stepU),
                  static_cast<int>(stepV), a.color, pixel, pairs);
        x += 2 * pairs;
        pixel += 2 * pairs;
        atU += 2 * pairs * stepU;
        atV += 2 * pairs * stepV;
      }
      for (; x < to; ++x, ++pixel, atU += stepU, atV += stepV) {
        if (*pixel >> 24 == 255) continue;
        Wide color = Sample(page, atU, atV);
        if (color == 0) continue;
        if (!isPlain) {
          Rgba mixed = 0;
          for (int part = 0; part < 4; ++part)
            mixed |= static_cast<Rgba>(std::clamp(parts[part].At(x + 0.5, middle) + 0.5, 0.0, 255.0))
                     << part * 8;
          color = Times(color, mixed);
        } else if (a.color != ~Rgba{0}) {
          color = Times(color, a.color);
        }
        *pixel = Under(*pixel, color);
      }
    }
  }

  // A row in one colour whose pixels all have four neighbours on the page.
  static void FillPairs(const Bitmap& page, int u, int v, int stepU, int stepV, Rgba color, Rgba* to,
                        int count) {
    constexpr uint64_t kAlpha = 0xFF000000FF000000;
    const PixelPair tint = Spread(color | uint64_t{color} << 32);
    const bool isTinted = color != ~Rgba{0};
    const auto row = [&page](int at) { return &page.pixels[static_cast<size_t>(at >> 16) * page.width]; };
    for (; count > 0; --count, to += 2, u += 2 * stepU, v += 2 * stepV) {
      const uint64_t before = Load(to);
      if ((before & kAlpha) == kAlpha) continue;
      const int nextU = u + stepU, nextV = v + stepV;
      const Rgba *first = row(v) + (u >> 16), *second = row(nextV) + (nextU >> 16);
      const uint64_t upper = Load(first), lower = Load(first + page.width);
      const uint64_t nextUpper = Load(second), nextLower = Load(second + page.width);
      PixelPair paint;
      if (upper == lower && upper == nextUpper && upper == nextLower &&
          upper << 32 == (upper & ~0ull << 32)) {
        if (upper == 0) continue;
        if (before == 0 && !isTinted) {
          std::memcpy(to, &upper, sizeof upper);
          continue;
        }
        paint = Spread(upper);
      } else {
        const PixelPair across = kShares[u >> 8 & 255], nextAcross = kShares[nextU >> 8 & 255];
        const PixelPair a = Spread(upper) * across, b = Spread(nextUpper) * nextAcross;
        const PixelPair c = Spread(lower) * across, d = Spread(nextLower) * nextAcross;
        const PixelPair &down = kShares[v >> 8 & 255], &nextDown = kShares[nextV >> 8 & 255];
        paint = (((LeftOf(a, b) + RightOf(a, b)) >> 8) * LeftOf(down, nextDown) +
                 ((LeftOf(c, d) + RightOf(c, d)) >> 8) * RightOf(down, nextDown)) >>
                8;
      }
      if (isTinted) paint = Times(paint, tint);
      const PixelPair above = Spread(before),
                      clear = 255 - __builtin_shuffle(above, PixelPair{3, 3, 3, 3, 7, 7, 7, 7});
      const PixelPair sum = above + Times(paint, clear);
      const uint64_t pixels = Gather(sum | (sum >> 8) * 255);  // what goes beyond 255 stops there
      std::memcpy(to, &pixels, sizeof pixels);
    }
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
  std::vector<Call> _calls;
  std::vector<Point> _points;
  std::vector<int> _indices;
  double _area = 0;
  Crew _crew;
  std::vector<Bitmap> _drawn;  // the tile that each of them draws
  // For each tile of the screen: what it shows, what it would show now, whether that is the same.
  std::vector<uint64_t> _shown, _digests;
  std::vector<char> _isSame;
};

}  // namespace

std::unique_ptr<Device> Device::MakeSoftware(SDL_Window* window, int width, int height) {
  SDL_SetHint(SDL_HINT_FRAMEBUFFER_ACCELERATION, "0");  // else the finished picture goes through OpenGL
  return std::make_unique<PixelDevice>(window, width, height);
}

}  // namespace seaside
