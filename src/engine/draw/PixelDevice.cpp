#include "engine/draw/Pixels.h"

#include <SDL2/SDL.h>

#include <algorithm>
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

constexpr double kThreadArea = 50000;  // fewer pixels are not worth a thread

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

  int AddPage(int width, int height, Use) override {
    _pages.emplace_back(width, height);
    return static_cast<int>(_pages.size()) - 1;
  }
  void UpdatePage(int page, int x, int y, int width, int height, const Rgba* pixels) override {
    for (int row = 0; row < height; ++row)
      std::memcpy(&_pages[page].At(x, y + row), pixels + static_cast<ptrdiff_t>(row) * width, width * 4u);
  }
  void RemovePage(int page) override { _pages[page] = {}; }

  void SetTarget(int target) override {
    _target = target;
    if (target == kScreen && (_pages[0].width != _width || _pages[0].height != _height))
      _pages[0] = Bitmap(_width, _height);
  }
  void Clear(Color color) override {
    const auto byte = [&color](float part) {
      return static_cast<Rgba>(std::clamp(part, 0.f, 1.f) * 255 + 0.5f);
    };
    std::fill(_pages[_target].pixels.begin(), _pages[_target].pixels.end(),
              Premultiply(byte(color.r) | byte(color.g) << 8 | byte(color.b) << 16 | byte(color.a) << 24));
  }
  void Draw(int page, std::span<const Point> points, std::span<const int> indices) override {
    if (_pages[page].pixels.empty() || page == _target) return;
    double area = 0;
    for (size_t i = 0; i + 2 < indices.size(); i += 3) {
      const Vec2 corner = points[indices[i]].position, ab = points[indices[i + 1]].position - corner,
                 ac = points[indices[i + 2]].position - corner;
      area += std::abs(ab.x * ac.y - ab.y * ac.x) / 2;
    }
    // Each thread draws all triangles, but only its share of the rows.
    const int height = _pages[_target].height, cores = static_cast<int>(std::thread::hardware_concurrency());
    const int bands = std::clamp(static_cast<int>(std::min(area / kThreadArea, 64.0)), 1, std::max(cores, 1));
    const auto draw = [&](int band) {
      const int top = height * band / bands, bottom = height * (band + 1) / bands;
      for (size_t i = 0; i + 2 < indices.size(); i += 3)
        Fill(_pages[page], points[indices[i]], points[indices[i + 1]], points[indices[i + 2]], top, bottom);
    };
    std::vector<std::jthread> others;
    for (int band = 1; band < bands; ++band) others.emplace_back(draw, band);
    draw(0);
  }
  void Present() override {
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
  std::vector<Rgba> Read(int target) override { return _pages[target].pixels; }

 private:
  // Pixels whose middle lies inside; one on an edge between two triangles belongs to exactly one of them.
  void Fill(const Bitmap& page, Point a, Point b, Point c, int top, int bottom) {
    if (a.position.y > b.position.y) std::swap(a, b);
    if (b.position.y > c.position.y) std::swap(b, c);
    if (a.position.y > b.position.y) std::swap(a, b);
    top = std::max(FirstFrom(a.position.y), top);
    bottom = std::min(FirstFrom(c.position.y), bottom);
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

    Bitmap& target = _pages[_target];
    const auto edge = [](const Point& from, const Point& to, double y) {
      const double part = (y - from.position.y) / (static_cast<double>(to.position.y) - from.position.y);
      return from.position.x + part * (static_cast<double>(to.position.x) - from.position.x);
    };
    for (int y = top; y < bottom; ++y) {
      const double middle = y + 0.5;
      double left = edge(a, c, middle);
      double right = middle < b.position.y ? edge(a, b, middle) : edge(b, c, middle);
      if (left > right) std::swap(left, right);
      const int from = std::max(FirstFrom(left), 0), to = std::min(FirstFrom(right), target.width);
      if (from >= to) continue;
      auto atU = static_cast<int64_t>(u.At(from + 0.5, middle)),
           atV = static_cast<int64_t>(v.At(from + 0.5, middle));
      const auto stepU = static_cast<int64_t>(u.x), stepV = static_cast<int64_t>(v.x);
      Rgba* pixel = &target.At(from, y);
      for (int x = from; x < to; ++x, ++pixel, atU += stepU, atV += stepV) {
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
        const Wide alpha = color >> 48;
        *pixel = alpha == 255 ? Narrow(color) : Narrow(Plus(color, Times(Widen(*pixel), 255 - alpha)));
      }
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
  std::vector<Bitmap> _pages{1};  // the first is the screen
};

}  // namespace

std::unique_ptr<Device> Device::MakeSoftware(SDL_Window* window, int width, int height) {
  return std::make_unique<PixelDevice>(window, width, height);
}

}  // namespace seaside
