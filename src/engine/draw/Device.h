#pragma once
#include "engine/base/Vector.h"

#include <cstdint>
#include <memory>
#include <span>
#include <vector>

struct SDL_Window;

namespace seaside {

struct Bitmap;
struct Bloom;

// Four bytes: red, green, blue, alpha. Colours on texture pages are premultiplied. So normal pictures and
// additive ones (with colour but no alpha) fit in one draw call.
using Rgba = uint32_t;

// Stores texture pages and draws triangles from them, on the screen or on another page.
class Device {
 public:
  struct Point {
    Vec2 position;  // in pixels of the target, y pointing down
    Rgba color;
    Vec2 uv;  // shares of the page, y pointing down
  };
  // What happens to a page when the hardware loses it: its pixels are kept here, or it is drawn again.
  enum class Use { Kept, Remade, Target };
  static constexpr int kScreen = 0;  // as a target; pages count from 1

  virtual ~Device() = default;
  virtual int Width() const = 0;  // of the screen
  virtual int Height() const = 0;
  virtual void Resize(int width, int height) = 0;

  virtual int AddPage(int width, int height, Use use) = 0;
  virtual int AddPage(Bitmap pixels, Use use) = 0;
  virtual void UpdatePage(int page, int x, int y, int width, int height, const Rgba* pixels) = 0;
  virtual void RemovePage(int page) = 0;

  // All later calls draw on this target.
  virtual void SetTarget(int target) = 0;
  virtual void Clear(Color color) = 0;
  virtual void Draw(int page, std::span<const Point> points, std::span<const int> indices) = 0;
  // What was drawn on the screen since it was cleared glows. What is drawn later lies above the light.
  virtual void AddGlow(const Bloom& bloom) = 0;
  virtual void Present() = 0;
  // Replaces the content of `to` by the pixels of a target, top row first.
  virtual void Read(int target, std::vector<Rgba>& to) = 0;

  virtual void SetVsync(bool) {}
  virtual void Restore() {}  // called after the hardware has lost its textures

  // Uses the graphics hardware. Returns null if there is none.
  static std::unique_ptr<Device> MakeAccelerated(SDL_Window* window);
  // Draws in software, into the window or into memory.
  static std::unique_ptr<Device> MakeSoftware(SDL_Window* window, int width, int height);
};

}  // namespace seaside
