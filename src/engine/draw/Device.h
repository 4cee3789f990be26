#pragma once
#include "engine/base/Vector.h"

#include <cstdint>
#include <memory>
#include <span>
#include <vector>

struct SDL_Window;

namespace seaside {

struct Bitmap;

// Four bytes: red, green, blue, alpha. Colours on pages are premultiplied, so that paint and light (which has
// colour but no alpha) mix in one draw call.
using Rgba = uint32_t;

// Holds the texture pages and draws triangles from them, on the screen or on a page.
class Device {
 public:
  struct Point {
    Vec2 position;  // pixels of the target, y down
    Rgba color;
    Vec2 uv;  // share of the page, y down
  };
  enum class Use {
    Kept,
    Remade,
    Target
  };                                 // when the hardware loses it, its pixels are kept here, or drawn anew
  static constexpr int kScreen = 0;  // as a target; pages count from 1

  virtual ~Device() = default;
  virtual int Width() const = 0;  // of the screen
  virtual int Height() const = 0;
  virtual void Resize(int width, int height) = 0;

  virtual int AddPage(int width, int height, Use use) = 0;
  virtual int AddPage(Bitmap pixels, Use use) = 0;
  virtual void UpdatePage(int page, int x, int y, int width, int height, const Rgba* pixels) = 0;
  virtual void RemovePage(int page) = 0;

  // Everything up to the next call goes onto this target.
  virtual void SetTarget(int target) = 0;
  virtual void Clear(Color color) = 0;
  virtual void Draw(int page, std::span<const Point> points, std::span<const int> indices) = 0;
  virtual void Present() = 0;
  // The pixels of a target, top row first.
  virtual std::vector<Rgba> Read(int target) = 0;

  virtual void SetVsync(bool) {}
  virtual void Restore() {}  // after the hardware lost its textures

  // The graphics hardware; none when there is none.
  static std::unique_ptr<Device> MakeAccelerated(SDL_Window* window);
  // Draws by itself, into the window or, without one, into memory.
  static std::unique_ptr<Device> MakeSoftware(SDL_Window* window, int width, int height);
};

}  // namespace seaside
