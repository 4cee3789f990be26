#include "engine/base/Log.h"
#include "engine/draw/Pixels.h"

#include <SDL2/SDL.h>

#include <algorithm>
#include <array>
#include <filesystem>
#include <string_view>

namespace seaside {

namespace {

class WindowDevice : public Device {
 public:
  explicit WindowDevice(SDL_Renderer* renderer) : _renderer(renderer) { Resize(0, 0); }
  ~WindowDevice() override { SDL_DestroyRenderer(_renderer); }

  // Paint covers by its alpha; light, which has none, only adds.
  static SDL_BlendMode Mixing() {
    return SDL_ComposeCustomBlendMode(SDL_BLENDFACTOR_ONE, SDL_BLENDFACTOR_ONE_MINUS_SRC_ALPHA,
                                      SDL_BLENDOPERATION_ADD, SDL_BLENDFACTOR_ONE,
                                      SDL_BLENDFACTOR_ONE_MINUS_SRC_ALPHA, SDL_BLENDOPERATION_ADD);
  }

  int Width() const override { return _size.x; }
  int Height() const override { return _size.y; }
  void Resize(int, int) override {  // follows its window
    SetTarget(kScreen);             // or the answer would be the target's size
    SDL_GetRendererOutputSize(_renderer, &_size.x, &_size.y);
  }

  int AddPage(int width, int height, Use use) override {
    _pages.push_back({width, height, use, {}, nullptr});
    if (use == Use::Kept) _pages.back().kept = Bitmap(width, height);
    MakeTexture(_pages.back());
    return static_cast<int>(_pages.size()) - 1;
  }
  int AddPage(Bitmap pixels, Use use) override {
    const int page = AddPage(pixels.width, pixels.height, use);
    UpdatePage(page, 0, 0, pixels.width, pixels.height, pixels.pixels.data());
    return page;
  }
  void UpdatePage(int page, int x, int y, int width, int height, const Rgba* pixels) override {
    Page& to = _pages[page];
    for (int row = 0; row < height && to.use == Use::Kept; ++row)
      std::copy_n(pixels + static_cast<ptrdiff_t>(row) * width, width, &to.kept.At(x, y + row));
    const SDL_Rect part{x, y, width, height};
    SDL_UpdateTexture(to.texture, &part, pixels, width * 4);
  }
  void RemovePage(int page) override {
    if (_pages[page].texture) SDL_DestroyTexture(_pages[page].texture);
    _pages[page] = {};
  }

  void SetTarget(int target) override {
    _target = target;
    SDL_SetRenderTarget(_renderer, target == kScreen ? nullptr : _pages[target].texture);
  }
  void Clear(Color color) override {
    const auto byte = [](float part) {
      return static_cast<uint8_t>(std::clamp(part, 0.f, 1.f) * 255 + 0.5f);
    };
    SDL_SetRenderDrawColor(_renderer, byte(color.r * color.a), byte(color.g * color.a),
                           byte(color.b * color.a), byte(color.a));
    SDL_RenderClear(_renderer);
  }
  void Draw(int page, std::span<const Point> points, std::span<const int> indices) override {
    static_assert(sizeof(SDL_Color) == sizeof(Rgba));
    if (!_pages[page].texture || page == _target || points.empty()) return;
    SDL_RenderGeometryRaw(_renderer, _pages[page].texture, &points[0].position.x, sizeof(Point),
                          reinterpret_cast<const SDL_Color*>(&points[0].color), sizeof(Point),
                          &points[0].uv.x, sizeof(Point), static_cast<int>(points.size()), indices.data(),
                          static_cast<int>(indices.size()), sizeof(int));
  }
  void Present() override { SDL_RenderPresent(_renderer); }

  void Read(int target, std::vector<Rgba>& to) override {
    SetTarget(target);
    const SDL_Point size = target == kScreen ? _size : SDL_Point{_pages[target].width, _pages[target].height};
    to.resize(static_cast<size_t>(size.x) * size.y);
    if (SDL_RenderReadPixels(_renderer, nullptr, SDL_PIXELFORMAT_RGBA32, to.data(), size.x * 4) != 0)
      Log::Warning(std::string("the picture can't be read back: ") + SDL_GetError());
  }

  void SetVsync(bool waits) override { SDL_RenderSetVSync(_renderer, waits); }
  void Restore() override {
    for (Page& page : _pages) {
      if (page.width == 0) continue;
      if (page.texture) SDL_DestroyTexture(page.texture);
      MakeTexture(page);
      if (page.use == Use::Kept)
        SDL_UpdateTexture(page.texture, nullptr, page.kept.pixels.data(), page.width * 4);
    }
  }

 private:
  struct Page {
    int width = 0, height = 0;
    Use use = Use::Kept;
    Bitmap kept;
    SDL_Texture* texture = nullptr;
  };

  void MakeTexture(Page& page) {
    page.texture =
        SDL_CreateTexture(_renderer, SDL_PIXELFORMAT_RGBA32,
                          page.use == Use::Target ? SDL_TEXTUREACCESS_TARGET : SDL_TEXTUREACCESS_STATIC,
                          page.width, page.height);
    if (!page.texture) return Log::Error(std::string("no texture: ") + SDL_GetError());
    SDL_SetTextureBlendMode(page.texture, Mixing());
    SDL_SetTextureScaleMode(page.texture, SDL_ScaleModeLinear);
  }

  SDL_Renderer* _renderer;
  SDL_Point _size{};
  int _target = kScreen;
  std::vector<Page> _pages{1};  // the first stands for the screen
};

// Without graphics hardware, the system's OpenGL draws on the processor, which our own device does faster.
// Merely loading it takes 60 MB, which never come back: a PC that has no such device needn't ask it.
bool MayHaveHardware() {
#if defined(__linux__) && defined(__x86_64__)
  std::error_code none;
  return std::ranges::any_of(std::array{"/dev/dri", "/dev/nvidiactl", "/dev/dxg"},
                             [&](const char* device) { return std::filesystem::exists(device, none); });
#else
  return true;
#endif
}
bool IsDrawnByProcessor() {
  constexpr unsigned kRenderer = 0x1F01;  // GL_RENDERER
  using GetString = const char* (*)(unsigned);
  const auto get = reinterpret_cast<GetString>(SDL_GL_GetProcAddress("glGetString"));
  const char* name = SDL_GL_GetCurrentContext() && get ? get(kRenderer) : nullptr;
  if (!name) return false;
  const std::string_view renderer = name;
  return std::ranges::any_of(std::array{"llvmpipe", "softpipe", "swrast"}, [&](std::string_view known) {
    return renderer.find(known) != std::string_view::npos;
  });
}

}  // namespace

std::unique_ptr<Device> Device::MakeAccelerated(SDL_Window* window) {
  if (!MayHaveHardware()) return nullptr;
  SDL_Renderer* renderer =
      SDL_CreateRenderer(window, -1, SDL_RENDERER_ACCELERATED | SDL_RENDERER_TARGETTEXTURE);
  if (!renderer) return nullptr;
  // A renderer that can't mix as we do is of no use.
  SDL_Texture* probe = SDL_CreateTexture(renderer, SDL_PIXELFORMAT_RGBA32, SDL_TEXTUREACCESS_STATIC, 4, 4);
  const bool canMix = probe && SDL_SetTextureBlendMode(probe, WindowDevice::Mixing()) == 0;
  if (probe) SDL_DestroyTexture(probe);
  if (canMix && !IsDrawnByProcessor()) return std::make_unique<WindowDevice>(renderer);
  SDL_DestroyRenderer(renderer);
  return nullptr;
}

}  // namespace seaside
