/*
 * Chooses a font for each shape, measures it and draws it onto texture pages. `Width` and the
 * rendering both rely on `SourceOf`, which remembers font and width by shape and weight; `ImageOf`
 * renders on first use and keeps the result by shape, outline, pixel size and weight. All of this
 * state lies in one `Store`, loaded from the settings at first access and again when the language
 * changes. Callers compare `WidthVersion` and `ImageVersion` to learn when what they hold is out
 * of date. `ImageVersion` also updates the density and starts the pages anew, so it has to be
 * called before the images of a frame are fetched.
 */
#include "engine/text/Fonts.h"

#include "engine/base/Files.h"
#include "engine/base/Json.h"
#include "engine/base/Log.h"
#include "engine/base/Text.h"
#include "engine/draw/Screen.h"
#include "engine/draw/TextureAtlas.h"
#include "engine/time/Time.h"

#include <SDL2/SDL_ttf.h>

#include <cstring>
#include <fcntl.h>
#include <memory>
#include <span>
#include <sys/mman.h>
#include <sys/stat.h>
#include <unistd.h>
#include <unordered_map>
#include <vector>

namespace seaside {

namespace {

constexpr int kMeasured = 1000;  // the font size in pixels at which widths are measured
constexpr int kPageSize = 1024;
constexpr size_t kMostPages = 12;   // 4 MB each; when there is one more, all are cleared
constexpr Vec2 kCanvas{1280, 720};  // on a screen of this size, text sizes are in screen pixels
constexpr float kBaseLine = 0.12f;  // of the size, above the lower edge of a full-width character
// Shapes from here on are sequences, below it single characters.
constexpr Fonts::Shape kSequences = 0x200000;

// A whole file in memory, shared by all faces in it.
std::span<const char> Map(const std::string& path) {
  // The mappings are kept for the whole run, because open fonts go on reading from them and a
  // reload for another language can use them again.
  static auto* files = new std::unordered_map<std::string, std::span<const char>>;
  const auto [found, isNew] = files->try_emplace(path);
  // A file that can't be mapped stays here as an empty span and isn't tried again.
  if (isNew) {
    const int handle = ::open(path.c_str(), O_RDONLY | O_CLOEXEC);
    struct stat about {};
    if (handle >= 0 && ::fstat(handle, &about) == 0 && about.st_size > 0) {
      const auto size = static_cast<size_t>(about.st_size);
      void* start = ::mmap(nullptr, size, PROT_READ, MAP_PRIVATE, handle, 0);
      if (start != MAP_FAILED) found->second = {static_cast<const char*>(start), size};
    }
    // The mapping outlives its file handle.
    if (handle >= 0) ::close(handle);
  }
  return found->second;
}

// One face of a font file, opened at the first call of `At`. The regular and bold font of an entry
// may share it, so its size and outline are shared state that each use has to set or restore.
class Face {
 public:
  Face(std::string path, int index) : _path(std::move(path)), _index(index) {}
  // A copy would close the same font a second time.
  Face(const Face&) = delete;
  ~Face() {  // another language may need another one
    if (_font) TTF_CloseFont(_font);
  }

  // The font at this size; none when it can't be opened.
  TTF_Font* At(int pixels) {
    // Opening is tried once, so a broken font is logged once and then gives null.
    if (!_isTried) Open(pixels);
    if (_font && _pixels != pixels) TTF_SetFontSize(_font, pixels);
    _pixels = pixels;
    return _font;
  }

 private:
  void Open(int pixels) {
    _isTried = true;
    // Starts the library once for all faces.
    static const bool isReady = TTF_Init() == 0;
    if (!isReady) return Log::Error(std::string("no fonts: ") + TTF_GetError());
    const std::span<const char> file = Map(_path);
    // The 1 lets SDL_ttf close the stream, even on failure; the mapped memory below it stays.
    if (!file.empty())
      _font = TTF_OpenFontIndexRW(SDL_RWFromConstMem(file.data(), static_cast<int>(file.size())), 1, pixels,
                                  _index);
    if (!_font) return Log::Error("can't open the font " + _path + " " + TTF_GetError());
    // Hinting bends shapes to the pixel grid of one size. Without it, the widths measured at
    // kMeasured can be scaled to any other size.
    TTF_SetFontHinting(_font, TTF_HINTING_NONE);
  }

  std::string _path;
  int _index;
  TTF_Font* _font = nullptr;
  int _pixels = 0;
  bool _isTried = false;
};

struct Font {
  std::shared_ptr<Face> regular, bold;
  bool isColored = false;
};

// The font that has a shape, and the shape's width.
struct Source {
  const Font* font = nullptr;  // null if no font has it
  float width = 0;             // at size 1
  float shift = 0;             // centres the shape in its width
};

TextureAtlas MakeAtlas() {
  // One entry more than kMostPages, as `PutOnPage` notices the overflow only once the count has
  // passed that number, and the pages are cleared in a later frame.
  return {kPageSize, std::vector<int>(kMostPages + 1, kPageSize), Device::Use::Kept};
}

// `sources` points into `fonts`, so the two have to be cleared together.
struct Store {
  std::string language;
  std::vector<Font> fonts;
  std::unordered_map<uint32_t, Source> sources;  // by shape and weight
  // This and `sequenceTexts` are the two directions of one mapping. Neither is cleared by a
  // reload, so a shape once handed out keeps its meaning in another language.
  std::unordered_map<std::u32string, Fonts::Shape> sequences;
  std::vector<std::u32string> sequenceTexts;
  uint32_t widthVersion = 1;

  std::unordered_map<uint64_t, Fonts::Image> images;
  TextureAtlas atlas = MakeAtlas();
  // `screen` is the value of `Screen::Count()` for which the pages were made.
  uint32_t imageVersion = 1, screen = 0;
  int64_t fullAt = -1;  // the frame in which the pages ran full
  float density = 1;    // screen pixels for each text pixel
  bool isLoaded = false;
};

Json ReadSettings() {
  const Files::Path file = Files::Content() / "settings/fonts.json";
  std::string text;
  if (!Files::Read(file, text)) throw std::runtime_error(file.string() + ": can't be read");
  return Json::Parse(text);
}

// Searches the folders of the settings. Returns an empty path if the font isn't installed.
std::string FindFile(const Json& settings, const std::string& name) {
  // The folders are searched in the order of the settings, and the first match wins.
  for (const Json& item : settings["folders"].Items()) {
    std::string folder = item.AsText();
    if (const char* home = std::getenv("HOME"); home && folder.starts_with('~')) folder.replace(0, 1, home);
    for (const Files::Path& file : Files::List(folder, name, /*below=*/true))
      if (file.filename() == name) return file.string();
  }
  return {};
}

void Load(Store& store) {
  // Set before anything can fail: with broken settings the store stays without fonts, instead of
  // reading them again at each access.
  store.isLoaded = true;
  store.fonts.clear();
  // These entries hold pointers to the fonts that were just removed.
  store.sources.clear();
  store.images.clear();
  ++store.widthVersion;
  ++store.imageVersion;
  try {
    const Json settings = ReadSettings();
    // Empty only until the first load; `SetLanguage` sets it before it loads.
    if (store.language.empty()) store.language = settings.Get("language", "zh-CN");
    for (const Json& entry : settings["fonts"].Items()) {
      // One file can contain several faces; the settings give the index for each language, or else
      // 0 is used.
      const int index = entry["faces"].Get(store.language, 0);
      const auto open = [&](const std::string& name) {
        const std::string path = name.empty() ? name : FindFile(settings, name);
        return path.empty() ? nullptr : std::make_shared<Face>(path, index);
      };
      Font font{open(entry.Get("regular", "")), open(entry.Get("bold", "")), entry.Get("isColored", false)};
      // From here on both pointers are set in every stored font, since entries without a regular
      // font are dropped. `SourceOf` and `Render` use them unchecked.
      if (!font.bold) font.bold = font.regular;
      if (font.regular) store.fonts.push_back(std::move(font));
    }
  } catch (const std::exception& error) {
    Log::Error(error.what());
  }
}

Store& GetStore() {
  static auto* store = new Store;  // fonts are used until the very end
  if (!store->isLoaded) Load(*store);
  return *store;
}

// Characters that fill a square in Chinese, Japanese and Korean texts.
bool IsFullWidth(char32_t c) {
  static constexpr char32_t kRanges[][2] = {
      {0x1100, 0x115F}, {0x2014, 0x2014},   {0x2026, 0x2026},  {0x2E80, 0x303E}, {0x3041, 0xA4CF},
      {0xA960, 0xA97F}, {0xAC00, 0xD7A3},   {0xF900, 0xFAFF},  {0xFE30, 0xFE6F}, {0xFF01, 0xFF60},
      {0xFFE0, 0xFFE6}, {0x1F000, 0x1FAFF}, {0x20000, 0x3FFFD}};
  for (const auto& [first, last] : kRanges)
    if (c >= first && c <= last) return true;
  return false;
}

// `SourceOf` gives a shape that begins with one of these no font and the width 0, so nothing is
// drawn for it.
bool IsInvisible(char32_t c) {
  return c < 0x20 || (c >= 0x7F && c < 0xA0) || (c >= 0x200B && c <= 0x200F) ||
         (c >= 0x2028 && c <= 0x202E) || (c >= 0x2060 && c <= 0x206F) || (c >= 0xFE00 && c <= 0xFE0F) ||
         c == 0xFEFF || c == 0xAD;
}

// For a single character the returned view points to `single`, so the caller's variable has to
// live as long as the view.
std::u32string_view TextOf(const Store& store, Fonts::Shape shape, char32_t& single) {
  if (shape >= kSequences) return store.sequenceTexts[shape - kSequences];
  single = shape;
  return {&single, 1};
}

const Source& SourceOf(Store& store, Fonts::Shape shape, bool isBold) {
  // The lowest bit is the weight: 0x4E00 in bold has the key 0x9C01. An entry is made even if no
  // font is found, so that the search isn't repeated.
  const auto [found, isNew] = store.sources.try_emplace(shape << 1 | (isBold ? 1 : 0));
  Source& source = found->second;
  if (!isNew) return source;
  char32_t single;
  const std::u32string_view text = TextOf(store, shape, single);
  if (IsInvisible(text[0])) return source;
  // U+FE0F in a sequence asks for the coloured form of the character before it.
  const bool wantsColor = text[0] >= 0x1F000 || text.find(U'\uFE0F') != text.npos;
  // Stands if no font has the shape, so that the text still leaves room for it.
  source.width = IsFullWidth(text[0]) ? 1 : 0.5f;
  // In the first round, shapes that want colour skip the other fonts; the second takes any. A
  // heart with U+FE0F thus passes over a plain font that has it, but falls back to that font if no
  // coloured one does. Other shapes take the first font in the order of the settings that has
  // them.
  for (const bool takesAny : {false, true}) {
    for (const Font& font : store.fonts) {
      if (source.font || (!takesAny && wantsColor && !font.isColored)) continue;
      TTF_Font* face = (isBold ? font.bold : font.regular)->At(kMeasured);
      if (face && TTF_GlyphIsProvided32(face, text[0])) source.font = &font;
    }
  }
  if (!source.font) return source;
  // Matches the square box that `Render` gives to coloured shapes.
  if (source.font->isColored) {
    source.width = 1;
    return source;
  }
  int width = 0;
  TTF_GlyphMetrics32((isBold ? source.font->bold : source.font->regular)->At(kMeasured), text[0], nullptr,
                     nullptr, nullptr, nullptr, &width);
  // An advance of 900 at 1000 pixels gives 0.9. A full-width character still takes 1 and is
  // shifted by 0.05, so that it stands in the middle.
  const float natural = static_cast<float>(width) / kMeasured;
  source.width = IsFullWidth(text[0]) ? 1 : natural;
  source.shift = (source.width - natural) / 2;
  return source;
}

using Pixels = std::vector<uint32_t>;  // RGBA, straight alpha

struct Drawing {
  int width = 0, height = 0;
  Pixels pixels;
};

// The part of a rendered surface that is not empty; its corner is added to `left` and `top`.
Drawing Crop(const SDL_Surface& surface, int& left, int& top) {
  // Rows are `pitch` bytes apart, which may be more than the width needs.
  const auto row = [&](int y) {
    return reinterpret_cast<const uint32_t*>(static_cast<const char*>(surface.pixels) + y * surface.pitch);
  };
  // The bounds start inverted and stay so if no pixel has any alpha; the drawing is then empty,
  // and `left` and `top` don't change. `x1` and `y1` lie one past the last pixel: columns 3 to 5
  // give 3 and 6, a width of 3.
  int x0 = surface.w, x1 = 0, y0 = surface.h, y1 = 0;
  for (int y = 0; y < surface.h; ++y)
    for (int x = 0; x < surface.w; ++x)
      if (row(y)[x] >> 24) x0 = std::min(x0, x), x1 = std::max(x1, x + 1), y0 = std::min(y0, y), y1 = y + 1;
  Drawing drawing;
  if (x1 <= x0) return drawing;
  drawing = {x1 - x0, y1 - y0, {}};
  drawing.pixels.reserve(static_cast<size_t>(drawing.width * drawing.height));
  for (int y = y0; y < y1; ++y) drawing.pixels.insert(drawing.pixels.end(), row(y) + x0, row(y) + x1);
  left += x0;
  top += y0;
  return drawing;
}

// Reduces a colour picture to a square of `size` pixels, each the average of the covered area.
Drawing Shrink(const SDL_Surface& surface, int size) {
  Drawing drawing{size, size, Pixels(static_cast<size_t>(size * size))};
  // Surface pixels for each target pixel, by the longer side, with the picture centred in the
  // square. A surface of 136 x 128 shrunk to 64 gives a step of 2.125, a left edge of 0 and a top
  // edge of -4.
  const float step = static_cast<float>(std::max(surface.w, surface.h)) / static_cast<float>(size);
  const float leftEdge = static_cast<float>(surface.w) / 2 - step * static_cast<float>(size) / 2;
  const float topEdge = static_cast<float>(surface.h) / 2 - step * static_cast<float>(size) / 2;
  for (int y = 0; y < size; ++y) {
    for (int x = 0; x < size; ++x) {
      float sum[4] = {}, area = 0;
      const float x0 = leftEdge + step * static_cast<float>(x), y0 = topEdge + step * static_cast<float>(y);
      for (int v = static_cast<int>(std::floor(y0)); static_cast<float>(v) < y0 + step; ++v) {
        for (int u = static_cast<int>(std::floor(x0)); static_cast<float>(u) < x0 + step; ++u) {
          // The part of this surface pixel that the target pixel covers. Horizontally, a target
          // from 2.125 to 4.25 takes 0.875 of pixel 2, all of pixel 3 and 0.25 of pixel 4.
          const float share =
              (std::min(x0 + step, static_cast<float>(u + 1)) - std::max(x0, static_cast<float>(u))) *
              (std::min(y0 + step, static_cast<float>(v + 1)) - std::max(y0, static_cast<float>(v)));
          // Added before the bounds check, so that what lies outside the surface counts as
          // transparent.
          area += share;
          if (u < 0 || v < 0 || u >= surface.w || v >= surface.h) continue;
          uint32_t pixel;
          std::memcpy(&pixel, static_cast<const char*>(surface.pixels) + v * surface.pitch + u * 4, 4);
          // Colours are weighted by alpha, or else the hidden colour of transparent pixels would
          // tint the edges.
          const float alpha = static_cast<float>(pixel >> 24) * share;
          sum[3] += alpha;
          for (int part = 0; part < 3; ++part)
            sum[part] += static_cast<float>(pixel >> (16 - 8 * part) & 0xFF) * alpha;
        }
      }
      uint32_t& to = drawing.pixels[static_cast<size_t>(y * size + x)];
      // Nothing visible is covered: the pixel stays 0, and the division by `sum[3]` below is
      // avoided.
      if (sum[3] <= 0) continue;
      to = static_cast<uint32_t>(sum[3] / area + 0.5f) << 24;
      for (int part = 0; part < 3; ++part)
        to |= static_cast<uint32_t>(sum[part] / sum[3] + 0.5f) << (16 - 8 * part);
    }
  }
  return drawing;
}

// The pixel size in which a text of this size is kept: more than the screen shows, so that it stays sharp
// wherever it lies between the screen's pixels, in few steps, so that like sizes share their shapes.
int KeptSize(float shown) {
  static constexpr int kSizes[] = {16, 20, 24, 32, 40, 48, 56, 64, 80, 96, 128, 160, 192};
  // Half as much again as shown, but above 64 no more than is shown: 20 gives 30 and is kept at
  // 32, 50 is held to 64, and 100 stays 100 and is kept at 128. Beyond the last step, 192 has to
  // do.
  const float wanted = std::clamp(shown * 1.5f, 0.f, std::max(shown, 64.f));
  for (const int size : kSizes)
    if (static_cast<float>(size) >= wanted) return size;
  return 192;
}

void StartPagesAnew(Store& store) {
  // Only pages that belong to the running screen may be cleared.
  if (Screen::IsRunning() && Screen::Count() == store.screen) store.atlas.Clear();
  store.atlas = MakeAtlas();  // the pages of an earlier screen have ended with it
  // The images hold places on the old pages, so they go too, and the new version makes callers
  // fetch theirs again.
  store.images.clear();
  store.fullAt = -1;
  store.screen = Screen::Count();
  ++store.imageVersion;
}

// Puts the drawing of a glyph on a page of the atlas; with an empty border, so that neighbours don't shine
// in.
void PutOnPage(Store& store, const Drawing& drawing, Fonts::Image& image) {
  constexpr int kGap = 1;
  Bitmap pixels(drawing.width + 2 * kGap, drawing.height + 2 * kGap);
  for (int y = 0; y < drawing.height; ++y) {
    for (int x = 0; x < drawing.width; ++x) {
      // From the font library's ARGB to bytes R, G, B, A.
      const uint32_t pixel = drawing.pixels[static_cast<size_t>(y * drawing.width + x)];
      // Alpha and green stay, red and blue change places: 0x80FF2010 becomes 0x801020FF, which
      // lies in little-endian memory as FF 20 10 80.
      pixels.At(x + kGap, y + kGap) =
          Premultiply((pixel & 0xFF00FF00) | (pixel >> 16 & 0xFF) | (pixel & 0xFF) << 16);
    }
  }
  const TextureAtlas::Place place = store.atlas.Add(std::move(pixels));
  // Only notes the frame. Clearing here would take away images that were already handed out in
  // this frame; `ImageVersion` does it in a later one.
  if (store.atlas.PageCount() > kMostPages && store.fullAt < 0)
    store.fullAt = Time::IsRunning() ? Time::instance().FrameCount() : 0;
  image.page = place.page;
  // Leaves the border out, so that `uv` covers just the drawing.
  const Vec2 corner{static_cast<float>(place.x + kGap), static_cast<float>(place.y + kGap)};
  const Vec2 size{static_cast<float>(drawing.width), static_cast<float>(drawing.height)};
  const Vec2 share{1 / place.pageSize.x, 1 / place.pageSize.y};
  image.uv = {corner * share, (corner + size) * share};
}

Fonts::Image Render(Store& store, Fonts::Shape shape, bool isBold, int pixels, int outline) {
  Fonts::Image image;
  const Source& source = SourceOf(store, shape, isBold);
  // An empty image is the answer here; coloured shapes have no outline.
  if (!source.font || (source.font->isColored && outline > 0)) return image;
  char32_t single;
  const std::u32string_view text = TextOf(store, shape, single);
  image.isColored = source.font->isColored;
  // Coloured fonts are rendered at one fixed size and reduced by `Shrink`; the others are rendered
  // directly at the wanted size.
  TTF_Font* face = (isBold ? source.font->bold : source.font->regular)->At(image.isColored ? 109 : pixels);
  if (!face) return image;
  if (!image.isColored) TTF_SetFontOutline(face, outline);
  SDL_Surface* surface = TTF_RenderUTF8_Blended(face, ToUtf8(text).c_str(), {255, 255, 255, 255});
  int minX = 0, maxY = 0;
  if (!image.isColored) {
    // The face is shared with later calls, and the metrics below are meant without the outline.
    TTF_SetFontOutline(face, 0);
    TTF_GlyphMetrics32(face, text[0], &minX, nullptr, nullptr, &maxY, nullptr);
  }
  // Checked only after the outline is reset, so that a failed rendering doesn't leave it on the
  // face.
  if (!surface) return image;
  const float scale = 1 / static_cast<float>(pixels);
  if (image.isColored) {
    PutOnPage(store, Shrink(*surface, pixels), image);
    // A unit square whose lower edge lies below the baseline: y runs from -0.12 to 0.88.
    image.box = {{0, -kBaseLine}, {1, 1 - kBaseLine}};
  } else {
    // The surface starts at the pen, or further left and higher where the shape reaches beyond.
    const int ascent = TTF_FontAscent(face);
    // In pixels from the pen on the baseline, with y downwards. An ascent of 30, minX -2, maxY 28
    // and outline 1 give left -3 and top -31. If `Crop` then cuts 1 column and 5 rows, they become
    // -2 and -26, and at 32 pixels the box's upper left corner is (-0.0625, 0.8125) before the
    // shift.
    int left = std::min(0, minX) - outline, top = -std::max(ascent, maxY) - outline;
    const Drawing drawing = Crop(*surface, left, top);
    // A shape without visible pixels, such as a space, takes no place on a page and gets a box of
    // size 0.
    if (drawing.width > 0) PutOnPage(store, drawing, image);
    const Vec2 corner{static_cast<float>(left) * scale + source.shift, static_cast<float>(-top) * scale};
    const Vec2 size = Vec2{static_cast<float>(drawing.width), static_cast<float>(drawing.height)} * scale;
    image.box = {{corner.x, corner.y - size.y}, {corner.x + size.x, corner.y}};
  }
  SDL_FreeSurface(surface);
  return image;
}

}  // namespace

void Fonts::SetLanguage(std::string_view language) {
  Store& store = GetStore();
  if (store.language == language) return;
  store.language = language;
  Load(store);
}

const std::string& Fonts::Language() { return GetStore().language; }

// Unlike `Load`, which leaves out fonts it can't find, this throws with the names of all that are
// missing. It reads the settings itself and doesn't touch the store.
void Fonts::CheckInstalled() {
  const Json settings = ReadSettings();
  std::string missing, folders;
  for (const Json& font : settings["fonts"].Items())
    if (const std::string name = font.Get("regular", "");
        !font.Get("isOptional", false) && FindFile(settings, name).empty())
      missing += (missing.empty() ? "" : ", ") + name;
  if (missing.empty()) return;
  for (const Json& folder : settings["folders"].Items())
    folders += (folders.empty() ? "" : ", ") + folder.AsText();
  throw std::runtime_error("fonts are missing: " + missing + "; they were sought in " + folders);
}

Fonts::Shape Fonts::ShapeOf(std::u32string_view characters) {
  // A single character is its own shape, which is why the numbers of sequences start at
  // kSequences.
  if (characters.size() == 1) return characters[0];
  Store& store = GetStore();
  // The number is worked out before the insertion and used only if the text is new, so it always
  // matches the index that `push_back` fills next.
  const auto [found, isNew] = store.sequences.try_emplace(
      std::u32string(characters), kSequences + static_cast<Shape>(store.sequenceTexts.size()));
  if (isNew) store.sequenceTexts.push_back(found->first);
  return found->second;
}

float Fonts::Width(Shape shape, bool isBold) { return SourceOf(GetStore(), shape, isBold).width; }

Fonts::Image Fonts::ImageOf(Shape shape, bool isBold, float size, float outline) {
  Store& store = GetStore();
  const int pixels = KeptSize(size * store.density);
  // Scales the outline along with the text, to at least one pixel: outline 2 at size 20, kept at
  // 32 pixels, gives 3.2 and so 3.
  const int edge =
      outline > 0 ? std::max(1, static_cast<int>(outline / size * static_cast<float>(pixels) + 0.5f)) : 0;
  // The fields don't overlap: the weight is bit 0, the size begins at bit 1 and with at most 192
  // stays below bit 16, the outline follows from there and the shape from bit 32. Outline 3 at 32
  // pixels in bold gives 0x30041 in the lower half.
  const uint64_t key = uint64_t{shape} << 32 | static_cast<uint64_t>(edge) << 16 |
                       static_cast<uint64_t>(pixels) << 1 | (isBold ? 1 : 0);
  const auto found = store.images.find(key);
  if (found != store.images.end()) return found->second;
  return store.images[key] = Render(store, shape, isBold, pixels, edge);
}

uint32_t Fonts::WidthVersion() { return GetStore().widthVersion; }

uint32_t Fonts::ImageVersion() {
  Store& store = GetStore();
  // Waits for another frame, so that images from the frame in which the pages ran full can still
  // be drawn.
  const bool isFull = store.fullAt >= 0 && Time::IsRunning() && Time::instance().FrameCount() != store.fullAt;
  if (isFull || Screen::Count() != store.screen) StartPagesAnew(store);
  const Screen& screen = Screen::instance();
  // The tighter side decides: 1920 x 1200 gives 1.5 and 1.67, so 1.5.
  const float density = std::min(static_cast<float>(screen.Width()) / kCanvas.x,
                                 static_cast<float>(screen.Height()) / kCanvas.y);
  // `ImageOf` may now pick other pixel sizes, so callers have to ask again. Images already kept
  // remain usable, because the pixel size is part of their key.
  if (store.density != density) ++store.imageVersion;
  store.density = density;
  return store.imageVersion;
}

}  // namespace seaside
