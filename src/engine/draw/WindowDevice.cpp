/*
 * Draws through SDL's renderer on the graphics hardware. Textures are kept as numbered pages, of
 * which the first are the screen and its smaller copies for the glow. Draw paints pages onto the
 * one chosen by SetTarget, AddGlow reworks the finished screen page, and Present copies that page
 * to the window. Colors are premultiplied by their alpha throughout, which the blend modes rely
 * on. MakeAccelerated creates the device only if the renderer knows these modes and isn't drawn by
 * the processor.
 */
#include "engine/base/Log.h"
#include "engine/draw/Bloom.h"
#include "engine/draw/Pixels.h"

#include <SDL2/SDL.h>

#include <algorithm>
#include <array>
#include <filesystem>
#include <string_view>

namespace seaside {

namespace {

// Paint covers by its alpha; light, which has none, only adds.
const SDL_BlendMode kMix = SDL_ComposeCustomBlendMode(
    SDL_BLENDFACTOR_ONE, SDL_BLENDFACTOR_ONE_MINUS_SRC_ALPHA, SDL_BLENDOPERATION_ADD, SDL_BLENDFACTOR_ONE,
    SDL_BLENDFACTOR_ONE_MINUS_SRC_ALPHA, SDL_BLENDOPERATION_ADD);
// These leave the alpha as it is. Some renderers know only one operation for all.
SDL_BlendMode ComposeLight(SDL_BlendFactor source, SDL_BlendFactor target, SDL_BlendOperation operation) {
  // Zero times the source and once the target gives the target's alpha, whether the operation adds
  // or subtracts in reverse.
  return SDL_ComposeCustomBlendMode(source, target, operation, SDL_BLENDFACTOR_ZERO, SDL_BLENDFACTOR_ONE,
                                    operation);
}
const SDL_BlendMode kAdd = ComposeLight(SDL_BLENDFACTOR_ONE, SDL_BLENDFACTOR_ONE, SDL_BLENDOPERATION_ADD);
// The target minus the source, which ends at 0.
const SDL_BlendMode kSubtract =
    ComposeLight(SDL_BLENDFACTOR_ONE, SDL_BLENDFACTOR_ONE, SDL_BLENDOPERATION_REV_SUBTRACT);
const SDL_BlendMode kMultiply =
    ComposeLight(SDL_BLENDFACTOR_DST_COLOR, SDL_BLENDFACTOR_ZERO, SDL_BLENDOPERATION_ADD);
// Adds less to what is bright.
const SDL_BlendMode kLighten =
    ComposeLight(SDL_BLENDFACTOR_ONE_MINUS_DST_COLOR, SDL_BLENDFACTOR_ONE, SDL_BLENDOPERATION_ADD);

// Owns the renderer, but not the window. Page numbers are indices into _pages, so entries are
// never erased, only emptied.
class WindowDevice : public Device {
 public:
  explicit WindowDevice(SDL_Renderer* renderer) : _renderer(renderer) { Resize(0, 0); }
  ~WindowDevice() override { SDL_DestroyRenderer(_renderer); }

  int Width() const override { return _pages[kScreen].width; }
  int Height() const override { return _pages[kScreen].height; }
  // Both arguments are ignored: the size comes from the renderer. The glow pages are made anew as
  // well, and their content is lost.
  void Resize(int, int) override {            // follows its window
    SDL_SetRenderTarget(_renderer, nullptr);  // or the answer would be the target's size
    int width = 0, height = 0;
    SDL_GetRendererOutputSize(_renderer, &width, &height);
    for (size_t i = 0; i < kShares.size(); ++i) {
      RemovePage(static_cast<int>(i));
      // Rounded up, so that a small window still has a pixel on each level: 1366 with a share of
      // 64 gives 22.
      _pages[i].width = (width + kShares[i] - 1) / kShares[i];
      _pages[i].height = (height + kShares[i] - 1) / kShares[i];
      _pages[i].use = Use::Target;
      MakeTexture(_pages[i]);
    }
  }

  int AddPage(int width, int height, Use use) override {
    _pages.push_back({width, height, use, {}, nullptr});
    // A copy in memory, from which Restore can fill the texture again.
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
    // The pixels must be packed without gaps between rows, and the part must lie within the page.
    Page& to = _pages[page];
    for (int row = 0; row < height && to.use == Use::Kept; ++row)
      std::copy_n(pixels + static_cast<ptrdiff_t>(row) * width, width, &to.kept.At(x, y + row));
    const SDL_Rect part{x, y, width, height};
    SDL_UpdateTexture(to.texture, &part, pixels, width * 4);
  }
  void RemovePage(int page) override {
    if (_pages[page].texture) SDL_DestroyTexture(_pages[page].texture);
    // The emptied entry keeps its number, so other pages keep theirs; its width of 0 tells Restore
    // to skip it.
    _pages[page] = {};
  }

  void SetTarget(int target) override {
    _target = target;
    SDL_SetRenderTarget(_renderer, _pages[target].texture);
  }
  void Clear(Color color) override {
    // Multiplied by alpha here, because clearing doesn't blend and the page must hold
    // premultiplied colors.
    SetDrawColor({color.r * color.a, color.g * color.a, color.b * color.a, color.a});
    SDL_RenderClear(_renderer);
  }
  void Draw(int page, std::span<const Point> points, std::span<const int> indices) override {
    static_assert(sizeof(SDL_Color) == sizeof(Rgba));
    // A texture can't be read while it is being drawn on, and without points there is no points[0]
    // to take addresses from.
    if (!_pages[page].texture || page == _target || points.empty()) return;
    // Position, color and uv lie interleaved in Point, so all three share its size as their
    // stride.
    SDL_RenderGeometryRaw(_renderer, _pages[page].texture, &points[0].position.x, sizeof(Point),
                          reinterpret_cast<const SDL_Color*>(&points[0].color), sizeof(Point),
                          &points[0].uv.x, sizeof(Point), static_cast<int>(points.size()), indices.data(),
                          static_cast<int>(indices.size()), sizeof(int));
  }
  // As Glow does it, in the steps that the hardware knows.
  void AddGlow(const Bloom& bloom) override {
    // The linear filter averages neighbouring pixels on the way down to a quarter.
    Cover(kHalf, kScreen);
    Cover(kQuarter, kHalf);
    // Ever wider means of the surroundings, down to 1/64 of the screen. They must be made before
    // the next steps change kQuarter.
    Shrink(kAround, kQuarter);
    for (int i = 1; i < kLevels; ++i) Shrink(kAround + i, kAround + i - 1);
    // What is no brighter than its surroundings falls towards 0, and subtracting the start value
    // then leaves only what stands out.
    Cover(kQuarter, kAround + kLevels - 1, kSubtract, Bloom::kAround);
    // The filled rectangle uses the renderer's own blend mode, not that of a texture.
    SDL_SetRenderDrawBlendMode(_renderer, kSubtract);
    SetDrawColor(bloom.Start());
    SDL_RenderFillRect(_renderer, nullptr);
    // A strength of 0 makes the page black, ready for adding.
    Cover(kBright, kQuarter, SDL_BLENDMODE_NONE, 0);
    // A vertex color can't exceed 1, so a larger gain is added in several passes: 2.5 becomes 1, 1
    // and 0.5.
    for (float gain = bloom.Gain(); gain > 0; --gain) Cover(kBright, kQuarter, kAdd, std::min(gain, 1.f));
    Cover(kQuarter, kBright);
    // Multiplied by its own copy, the light is squared: 0.5 becomes 0.25, while 1 stays. This
    // needs the copy made just before.
    Cover(kQuarter, kBright, kMultiply);
    Shrink(kCells, kQuarter);
    for (int i = 1; i < kLevels; ++i) Shrink(kCells + i, kCells + i - 1);
    // From the smallest up, so that each level already holds the wider ones when it is passed on.
    // An opaque smaller page is added in full to half of the larger one.
    for (int i = kLevels; --i > 0;) Cover(kCells + i - 1, kCells + i, kMix, 1, 0.5f);
    // A screen value of 0.8 with a glow of 0.5 becomes 0.8 + 0.5 * 0.2 = 0.9, so adding the glow
    // never passes 1.
    Cover(kScreen, kCells, kLighten);
  }
  void Present() override {
    // Sets the window as target without changing _target, so SetTarget must be called before
    // drawing the next frame.
    SDL_SetRenderTarget(_renderer, nullptr);
    // The page replaces the window's content, whatever its alpha and the mode that it was last
    // drawn with.
    SDL_SetTextureBlendMode(_pages[kScreen].texture, SDL_BLENDMODE_NONE);
    SDL_RenderCopy(_renderer, _pages[kScreen].texture, nullptr, nullptr);
    SDL_RenderPresent(_renderer);
  }

  void Read(int target, std::vector<Rgba>& to) override {
    // The target stays selected afterwards.
    SetTarget(target);
    to.resize(static_cast<size_t>(_pages[target].width) * _pages[target].height);
    if (SDL_RenderReadPixels(_renderer, nullptr, SDL_PIXELFORMAT_RGBA32, to.data(),
                             _pages[target].width * 4) != 0)
      Log::Warning(std::string("the picture can't be read back: ") + SDL_GetError());
  }

  void SetVsync(bool waits) override { SDL_RenderSetVSync(_renderer, waits); }
  // Makes textures anew after the renderer has lost them. Only kept pages get their pixels back;
  // the others must be drawn or updated again.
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
    // The texture stays null, and Draw then skips the page.
    if (!page.texture) return Log::Error(std::string("no texture: ") + SDL_GetError());
    // The usual mode for Draw. Cover sets its own on the page that it reads.
    SDL_SetTextureBlendMode(page.texture, kMix);
    SDL_SetTextureScaleMode(page.texture, SDL_ScaleModeLinear);
  }

  void SetDrawColor(Color color) {
    const auto byte = [](float part) {
      // Adding 0.5 rounds to the nearest value: 0.5 becomes 128.
      return static_cast<uint8_t>(std::clamp(part, 0.f, 1.f) * 255 + 0.5f);
    };
    SDL_SetRenderDrawColor(_renderer, byte(color.r), byte(color.g), byte(color.b), byte(color.a));
  }
  // Draws a page over all of another one, moved by less than half of a pixel.
  void Cover(int target, int page, SDL_BlendMode mode = SDL_BLENDMODE_NONE, float strength = 1,
             float alpha = 1, Vec2 move = {}) {
    const Page &to = _pages[target], &from = _pages[page];
    const auto width = static_cast<float>(to.width), height = static_cast<float>(to.height);
    // Strength and alpha must lie between 0 and 1, since nothing clamps them here. They are
    // separate because the colors are premultiplied.
    const auto light = static_cast<uint8_t>(strength * 255 + 0.5f);
    const SDL_Color color{light, light, light, static_cast<uint8_t>(alpha * 255 + 0.5f)};
    const SDL_Vertex corners[] = {{{move.x, move.y}, color, {0, 0}},
                                  {{move.x + width, move.y}, color, {1, 0}},
                                  {{move.x + width, move.y + height}, color, {1, 1}},
                                  {{move.x, move.y + height}, color, {0, 1}}};
    constexpr int kQuad[] = {0, 1, 2, 0, 2, 3};
    SetTarget(target);
    SDL_SetTextureBlendMode(from.texture, mode);
    SDL_RenderGeometry(_renderer, from.texture, corners, 4, kQuad, 6);
  }
  // Each pixel is the mean of four by four, in which the inner ones count three times as much.
  void Shrink(int target, int page) {
    float drawn = 0;
    // In pixels of the target, which is half as large as the source: 3/8 there are 3/4 of a source
    // pixel. The sample then lies a quarter pixel from one source pixel and three quarters from
    // the next, which the linear filter weighs 3 to 1. Being less than 1/2, the move still covers
    // the pixel centers at the edge.
    constexpr float kMove = 3.f / 8;
    for (const Vec2 move : {Vec2{-kMove, -kMove}, {kMove, -kMove}, {-kMove, kMove}, {kMove, kMove}}) {
      // Shares of 1, 1/2, 1/3 and 1/4 keep a running mean, so on opaque pages the four drawings
      // count equally in the end.
      const float share = 1 / ++drawn;
      Cover(target, page, kMix, share, share, move);
    }
  }

  // The first pages are the screen, and copies of it for the glow, each with this share of its size.
  static constexpr int kLevels = 4;
  // These numbers are indices into kShares and must match its order: screen, half, quarter,
  // bright, then kLevels pages each for kAround and kCells. Changing kLevels means changing that
  // list too.
  enum { kHalf = kScreen + 1, kQuarter, kBright, kAround, kCells = kAround + kLevels };
  static constexpr std::array kShares{1, 2, 4, 4, 8, 16, 32, 64, 8, 16, 32, 64};

  SDL_Renderer* _renderer;
  int _target = kScreen;
  std::vector<Page> _pages{kShares.size()};
};

// Without graphics hardware, the system's OpenGL draws on the processor, which our own device does faster.
// Merely loading it takes 60 MB, which never come back: a PC that has no such device needn't ask it.
bool MayHaveHardware() {
#if defined(__linux__) && defined(__x86_64__)
  // With an error code, exists doesn't throw, and a path that can't be examined counts as absent.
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
  // Without a current OpenGL context, as with other renderers, there is no name to ask for, and
  // the answer is false.
  const char* name = SDL_GL_GetCurrentContext() && get ? get(kRenderer) : nullptr;
  if (!name) return false;
  const std::string_view renderer = name;
  return std::ranges::any_of(std::array{"llvmpipe", "softpipe", "swrast"}, [&](std::string_view known) {
    return renderer.find(known) != std::string_view::npos;
  });
}

}  // namespace

// Returns null if the window can't be drawn on this way. The order matters: the hardware check
// comes before SDL loads anything, and the renderer's name can be asked only once the renderer
// exists.
std::unique_ptr<Device> Device::MakeAccelerated(SDL_Window* window) {
  if (!MayHaveHardware()) return nullptr;
  SDL_Renderer* renderer =
      SDL_CreateRenderer(window, -1, SDL_RENDERER_ACCELERATED | SDL_RENDERER_TARGETTEXTURE);
  if (!renderer) return nullptr;
  // A renderer that can't mix as we do is of no use.
  SDL_Texture* probe = SDL_CreateTexture(renderer, SDL_PIXELFORMAT_RGBA32, SDL_TEXTUREACCESS_STATIC, 4, 4);
  const bool canMix = probe && std::ranges::all_of(std::array{kMix, kAdd, kSubtract, kMultiply, kLighten},
                                                   [&](SDL_BlendMode mode) {
                                                     // SDL reports a mode that the renderer doesn't
                                                     // support when it is set on a texture.
                                                     return SDL_SetTextureBlendMode(probe, mode) == 0;
                                                   });
  if (probe) SDL_DestroyTexture(probe);
  // From here the device owns the renderer; in the other case it is destroyed below, which leaves
  // the window without one.
  if (canMix && !IsDrawnByProcessor()) return std::make_unique<WindowDevice>(renderer);
  SDL_DestroyRenderer(renderer);
  return nullptr;
}

}  // namespace seaside
