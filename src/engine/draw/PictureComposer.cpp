#include "engine/draw/PictureComposer.h"

#include <SDL2/SDL.h>
#include <SDL2/SDL_image.h>
#include <SDL2/SDL_ttf.h>
#include <fmt/format.h>

#include <charconv>

#include "engine/base/Files.h"
#include "engine/base/Log.h"
#include "engine/base/Numbers.h"
#include "engine/base/Text.h"

namespace seaside {

namespace {

constexpr int kLargest = 4096;       // pixels a side
constexpr float kFarthest = 100000;  // larger numbers are a slip, and more than the rasteriser can take
constexpr int kMostRepeats = 2000;
// What every shade moves towards, so that all pictures stand in the same light.
constexpr Color kShade{0.29f, 0.16f, 0.34f, 1}, kLight{1, 0.97f, 0.84f, 1};
constexpr float kShadeStep = 0.09f, kLightStep = 0.14f;

using Pixel = uint8_t[4];  // red, green, blue, alpha; straight

Surface NewSurface(int width, int height) {
  Surface surface(SDL_CreateRGBSurfaceWithFormat(0, width, height, 32, SDL_PIXELFORMAT_RGBA32));
  if (!surface) throw std::runtime_error(SDL_GetError());
  return surface;
}
Pixel* Row(const Surface& surface, int y) {
  return reinterpret_cast<Pixel*>(static_cast<uint8_t*>(surface->pixels) + y * surface->pitch);
}

float Number(const Json& value) {
  const float number = value.AsFloat();
  if (!(std::abs(number) <= kFarthest)) throw std::runtime_error("the number is too large");
  return number;
}
std::vector<float> Numbers(const Json& value, size_t least, size_t most) {
  std::vector<float> numbers;
  for (const Json& item : value.Items()) numbers.push_back(Number(item));
  if (numbers.size() < least || numbers.size() > most)
    throw std::runtime_error(fmt::format("expected {} numbers, found {}", least, numbers.size()));
  return numbers;
}
float Number(const Json& layer, std::string_view key, float other) {
  return layer.Has(key) ? Number(layer[key]) : other;
}
Vec2 Pair(const Json& value) {  // one number stands for both
  if (value.IsNumber()) return {Number(value), Number(value)};
  const std::vector<float> numbers = Numbers(value, 2, 2);
  return {numbers[0], numbers[1]};
}

Color Shaded(Color color, float steps) {
  const Color goal = steps < 0 ? kShade : kLight;
  const float part = 1 - std::pow(1 - (steps < 0 ? kShadeStep : kLightStep), std::abs(steps));
  return {Lerp(color.r, goal.r, part), Lerp(color.g, goal.g, part), Lerp(color.b, goal.b, part), color.a};
}

// "#RRGGBB" or "#RRGGBBAA", then any of "+2" (steps lighter), "-2" (steps darker), "50%" (as opaque as that).
Color ReadColor(const Json& value) {
  const std::vector<std::string_view> words = Split(value.AsText(), ' ');
  const std::string_view code = words[0];
  const auto fault = [&] { return std::runtime_error("\"" + value.AsText() + "\" is no colour"); };
  uint32_t bits = 0;
  if ((code.size() != 7 && code.size() != 9) || code[0] != '#') throw fault();
  const auto [end, error] = std::from_chars(code.data() + 1, code.data() + code.size(), bits, 16);
  if (error != std::errc() || end != code.data() + code.size()) throw fault();
  if (code.size() == 7) bits = bits << 8 | 0xFF;
  const auto part = [bits](int shift) { return static_cast<float>(bits >> shift & 0xFF) / 255; };
  Color color{part(24), part(16), part(8), part(0)};
  for (size_t i = 1; i < words.size(); ++i) {
    std::string_view word = words[i];
    float number = 0;
    const bool isShare = word.ends_with('%');
    if (isShare) word.remove_suffix(1);
    if (word.starts_with('+')) word.remove_prefix(1);
    if (!ParseFloat(word, number)) throw fault();
    if (isShare)
      color.a *= Clamp01(number / 100);
    else
      color = Shaded(color, number);
  }
  return color;
}

// --- pixels -----------------------------------------------------------------------------------------------------

uint32_t Share(uint32_t a, uint32_t b) { return (a * b + 127) / 255; }

// Lays `above` over the canvas; `inside` only where the canvas has paint already.
void Blend(const Surface& canvas, const Surface& above, float opacity, bool inside) {
  const auto strength = static_cast<uint32_t>(std::lround(Clamp01(opacity) * 255));
  for (int y = 0; y < std::min(canvas->h, above->h); ++y) {
    Pixel* to = Row(canvas, y);
    const Pixel* from = Row(above, y);
    for (int x = 0; x < std::min(canvas->w, above->w); ++x) {
      uint32_t alpha = Share(from[x][3], strength);
      if (inside) alpha = Share(alpha, to[x][3]);
      if (alpha == 0) continue;
      const uint32_t below = Share(to[x][3], 255 - alpha), sum = alpha + below;
      for (int i = 0; i < 3; ++i)
        to[x][i] = static_cast<uint8_t>((from[x][i] * alpha + to[x][i] * below + sum / 2) / sum);
      to[x][3] = static_cast<uint8_t>(sum);
    }
  }
}

// Gives the picture another colour and keeps its shading. Greys, and hues far from the main one, keep theirs.
void Recolor(const Surface& surface, Color tint) {
  struct Tone {
    float light, u, v;  // brightness and the two axes of colour
  };
  const auto tone = [](const Pixel& pixel) {
    const float light = (0.3f * pixel[0] + 0.59f * pixel[1] + 0.11f * pixel[2]) / 255;
    return Tone{light, pixel[0] / 255.0f - light, pixel[2] / 255.0f - light};
  };
  float sum = 0, light = 0, u = 0, v = 0;
  for (int y = 0; y < surface->h; ++y) {
    for (int x = 0; x < surface->w; ++x) {
      const Pixel& pixel = Row(surface, y)[x];
      if (pixel[3] == 0) continue;
      const Tone one = tone(pixel);
      const float weight = pixel[3] * (0.02f + one.u * one.u + one.v * one.v);
      sum += weight;
      light += one.light * weight;
      u += one.u * weight;
      v += one.v * weight;
    }
  }
  if (sum == 0) return;
  light = std::clamp(light / sum, 0.05f, 0.95f);
  const float size = std::hypot(u, v) / sum, goal[] = {tint.r, tint.g, tint.b};
  const bool isGrey = size < 0.04f;
  for (int y = 0; y < surface->h; ++y) {
    for (int x = 0; x < surface->w; ++x) {
      Pixel& pixel = Row(surface, y)[x];
      if (pixel[3] == 0) continue;
      const Tone one = tone(pixel);
      const float own = std::hypot(one.u, one.v);
      const float alike = isGrey ? 1 : own > 0 ? (one.u * u + one.v * v) / (own * size * sum) : 0;
      const float part = isGrey ? 1 : Clamp01(own * 6) * Clamp01(alike * 3 + 0.5f);
      for (int i = 0; i < 3; ++i) {
        const float color = one.light <= light ? goal[i] * one.light / light
                                               : Lerp(goal[i], 1.0f, (one.light - light) / (1 - light));
        pixel[i] = static_cast<uint8_t>(std::lround(Clamp01(Lerp(pixel[i] / 255.0f, color, part)) * 255));
      }
      pixel[3] = static_cast<uint8_t>(std::lround(pixel[3] * Clamp01(tint.a)));
    }
  }
}

// Half as wide and high.
Surface Halved(const Surface& from) {
  Surface to = NewSurface(std::max(1, from->w / 2), std::max(1, from->h / 2));
  for (int y = 0; y < to->h; ++y) {
    const Pixel* rows[] = {Row(from, std::min(2 * y, from->h - 1)), Row(from, std::min(2 * y + 1, from->h - 1))};
    for (int x = 0; x < to->w; ++x) {
      uint32_t sum[4] = {};
      for (const Pixel* row : rows) {
        for (const int column : {2 * x, std::min(2 * x + 1, from->w - 1)}) {
          for (int i = 0; i < 3; ++i) sum[i] += uint32_t{row[column][i]} * row[column][3];
          sum[3] += row[column][3];
        }
      }
      Pixel& pixel = Row(to, y)[x];
      for (int i = 0; i < 3; ++i) pixel[i] = static_cast<uint8_t>(sum[3] ? (sum[i] + sum[3] / 2) / sum[3] : 0);
      pixel[3] = static_cast<uint8_t>((sum[3] + 2) / 4);
    }
  }
  return to;
}

// Draws an image on an empty surface; `place` takes its pixels to the surface's.
void Stamp(const Surface& canvas, const Surface& image, const Affine& place) {
  constexpr int kSamples = 2;  // in each direction for a pixel
  const float size = std::sqrt(std::abs(place.Determinant()));
  if (size < 0.001f) return;
  if (size < 0.5f && image->w > 1 && image->h > 1)
    return Stamp(canvas, Halved(image), place * Affine{2, 0, 0, 2, 0, 0});
  Box box{place.Apply({}), place.Apply({})};
  for (const Vec2 corner : {Vec2{1, 0}, Vec2{0, 1}, Vec2{1, 1}})
    box.Include(place.Apply({corner.x * static_cast<float>(image->w), corner.y * static_cast<float>(image->h)}));
  const auto edge = [](float value, int most) { return static_cast<int>(std::clamp(value, 0.0f, float(most))); };
  const int left = edge(box.min.x - 1, canvas->w), right = edge(box.max.x + 2, canvas->w);
  const int top = edge(box.min.y - 1, canvas->h), bottom = edge(box.max.y + 2, canvas->h);
  const Affine back = place.Inverse();
  for (int y = top; y < bottom; ++y) {
    for (int x = left; x < right; ++x) {
      float sum[4] = {};
      for (int sample = 0; sample < kSamples * kSamples; ++sample) {
        const Vec2 inPixel{(sample % kSamples + 0.5f) / kSamples, (sample / kSamples + 0.5f) / kSamples};
        const Vec2 at = back.Apply(Vec2{float(x), float(y)} + inPixel) - Vec2{0.5f, 0.5f};
        const float column = std::floor(at.x), row = std::floor(at.y);
        if (column < -1 || row < -1 || column >= float(image->w) || row >= float(image->h)) continue;
        for (int corner = 0; corner < 4; ++corner) {
          const int px = int(column) + corner % 2, py = int(row) + corner / 2;
          if (px < 0 || py < 0 || px >= image->w || py >= image->h) continue;
          const Pixel& pixel = Row(image, py)[px];
          const float partX = at.x - column, partY = at.y - row;
          const float weight = pixel[3] * (corner % 2 ? partX : 1 - partX) * (corner / 2 ? partY : 1 - partY);
          for (int i = 0; i < 3; ++i) sum[i] += pixel[i] * weight;
          sum[3] += weight;
        }
      }
      if (sum[3] <= 0) continue;
      Pixel& pixel = Row(canvas, y)[x];
      for (int i = 0; i < 3; ++i) pixel[i] = static_cast<uint8_t>(std::lround(sum[i] / sum[3]));
      pixel[3] = static_cast<uint8_t>(std::lround(sum[3] / (kSamples * kSamples)));
    }
  }
}

// --- emoji ------------------------------------------------------------------------------------------------------

// "emoji" in content/settings/fonts.json: a file name or a list of them, looked for in the usual font folders.
Files::Path FindEmojiFont() {
  std::vector<std::string> names{"NotoColorEmoji.ttf"};
  std::string text;
  if (Files::Read(Files::Content() / "settings" / "fonts.json", text)) {
    try {
      const Json settings = Json::Parse(text);
      const Json& emoji = std::as_const(settings)["emoji"];
      if (emoji.IsText()) names = {emoji.AsText()};
      if (emoji.IsArray()) names.clear();
      if (emoji.IsArray())
        for (const Json& name : emoji.Items()) names.push_back(name.AsText());
    } catch (const std::exception& error) {
      Log::Error(std::string("fonts.json: ") + error.what());
    }
  }
  std::vector<Files::Path> folders{"/usr/share/fonts", "/usr/local/share/fonts"};
  if (const char* home = std::getenv("HOME")) folders.push_back(Files::Path(home) / ".local/share/fonts");
  for (const std::string& name : names) {
    std::error_code error;
    if (std::filesystem::is_regular_file(name, error)) return name;
    for (const Files::Path& folder : folders)
      if (const auto found = Files::List(folder, Files::Path(name).filename().string(), true); !found.empty())
        return found.front();
  }
  throw std::runtime_error("there is no emoji font; install fonts-noto-color-emoji");
}

struct FontEnd {
  void operator()(TTF_Font* font) const {
    TTF_CloseFont(font);
    TTF_Quit();
  }
};

// The font's own large picture of an emoji.
Surface ReadEmoji(const std::string& emoji) {
  static constexpr int kFontSize = 109;  // the one size that the font has
  static std::unique_ptr<TTF_Font, FontEnd> font;
  if (!font) {
    const Files::Path file = FindEmojiFont();
    if (TTF_Init() != 0) throw std::runtime_error(TTF_GetError());
    font.reset(TTF_OpenFont(file.c_str(), kFontSize));
    if (!font) throw std::runtime_error(TTF_GetError());
  }
  const Surface drawn(TTF_RenderUTF8_Blended(font.get(), emoji.c_str(), SDL_Color{255, 255, 255, 255}));
  Surface surface(drawn ? SDL_ConvertSurfaceFormat(drawn.get(), SDL_PIXELFORMAT_RGBA32, 0) : nullptr);
  if (!surface) throw std::runtime_error("can't draw \"" + emoji + "\": " + SDL_GetError());
  return surface;
}

// --- layers -----------------------------------------------------------------------------------------------------

// Where a repeated shape stands, the same in every run.
class Jitter {
 public:
  explicit Jitter(int seed) : _state(static_cast<uint32_t>(seed) * 747796405u + 2891336453u) {}
  float Next() {  // -1 to 1
    _state = _state * 1664525u + 1013904223u;
    uint32_t bits = _state;
    bits = (bits ^ bits >> 15) * 2246822519u;
    return static_cast<float>(bits >> 8) / 8388607.5f - 1;
  }

 private:
  uint32_t _state;
};

// One canvas. Shapes are collected as SVG text and rasterised together.
class Drawing {
 public:
  Drawing(int width, int height, float density, Vec2 size)
      : _width(width), _height(height), _density(density), _size(size) {}

  void Layers(const Json& layers, const Affine& place, Vec2 size) {
    for (size_t i = 0; i < layers.Size(); ++i) {
      try {
        Repeated(layers[i], place, size);
      } catch (const std::exception& error) {
        throw std::runtime_error("layer " + std::to_string(i + 1) + ": " + error.what());
      }
    }
  }

  Surface Finish() {
    Flush();
    return _canvas ? std::move(_canvas) : NewSurface(_width, _height);
  }

 private:
  void Repeated(const Json& layer, const Affine& place, Vec2 size) {
    const Json& repeat = layer["repeat"];
    if (repeat.IsNull()) return Wrapped(layer, place, size, 0);
    const int count = repeat.At("count").AsInt();
    if (count < 0 || count > kMostRepeats) throw std::runtime_error("can't repeat it that often");
    const Vec2 step = repeat.Has("step") ? Pair(repeat["step"]) : Vec2();
    const Vec2 jitter = repeat.Has("jitter") ? Pair(repeat["jitter"]) : Vec2();
    const float turn = Number(repeat, "turn", 0), grow = Number(repeat, "scale", 0);
    const float shade = Number(repeat, "shade", 0);
    Jitter chance(repeat.Get("seed", 1));
    for (int i = 0; i < count; ++i) {
      const float x = chance.Next(), y = chance.Next(), angle = chance.Next(), scale = chance.Next();
      const Vec2 middle = MiddleOf(layer, size);
      const Vec2 moved = step * static_cast<float>(i) + jitter * Vec2{x, y};
      const Affine own = Affine::Place(middle + moved, turn * angle, Vec2{1, 1} * (1 + grow * scale)) *
                         Affine::Place(-middle, 0, {1, 1});
      Wrapped(layer, place * own, size, shade * chance.Next());
    }
  }

  void Wrapped(const Json& layer, const Affine& place, Vec2 size, float shade) {
    if (layer.Get("wraps", false))
      for (const float side : {-1.0f, 1.0f}) Layer(layer, Affine::Place({side * _size.x, 0}, 0, {1, 1}) * place, size, shade);
    Layer(layer, place, size, shade);
  }

  // Turning and scaling happen about this point of the layer.
  static Vec2 MiddleOf(const Json& layer, Vec2 size) {
    if (layer.Has("circle") || layer.Has("ellipse")) {
      const Json& shape = layer[layer.Has("circle") ? "circle" : "ellipse"];
      return {Number(shape[0]), Number(shape[1])};
    }
    if (layer.Has("rect")) {
      const std::vector<float> rect = Numbers(layer["rect"], 4, 4);
      return {rect[0] + rect[2] / 2, rect[1] + rect[3] / 2};
    }
    if (layer.Has("polygon")) {
      const std::vector<float> points = Numbers(layer["polygon"], 6, 10000);
      Box box{{points[0], points[1]}, {points[0], points[1]}};
      for (size_t i = 0; i + 1 < points.size(); i += 2) box.Include({points[i], points[i + 1]});
      return box.Center();
    }
    return {};
  }

  void Layer(const Json& layer, const Affine& outer, Vec2 size, float shade) {
    const bool isCentred = layer.Has("emoji") || layer.Has("size");
    const float opacity = Number(layer, "opacity", 1);
    const bool inside = layer.Get("inside", false);
    const Vec2 middle = MiddleOf(layer, size);
    const Vec2 at = layer.Has("at") ? Pair(layer["at"]) : isCentred ? size * 0.5f : Vec2();
    const Vec2 scale = layer.Has("scale") ? Pair(layer["scale"]) : Vec2{1, 1};
    const Affine place = outer * Affine::Place(at + middle, Number(layer, "turn", 0), scale) *
                         Affine::Place(-middle, 0, {1, 1});

    if (layer.Has("emoji")) return Emoji(layer, place, size, opacity, inside);
    const Json& group = layer["group"];
    if (layer.Has("tint") || (group.IsArray() && (opacity < 1 || inside || HasInside(group)))) {
      Drawing apart(_width, _height, _density, _size);
      if (group.IsArray())
        apart.Group(layer, place, size);
      else
        apart.Shape(layer, place, 1, shade);
      const Surface drawn = apart.Finish();
      if (layer.Has("tint")) Recolor(drawn, ReadColor(layer["tint"]));
      return Put(drawn, opacity, inside);
    }
    if (group.IsArray()) return Group(layer, place, size);
    if (inside != _shapesAreInside) Flush();
    _shapesAreInside = inside;
    Shape(layer, place, opacity, shade);
  }

  void Group(const Json& layer, const Affine& place, Vec2 size) {
    if (!layer.Has("size")) return Layers(layer["group"], place, size);
    const Vec2 own = Pair(layer["size"]);
    Layers(layer["group"], place * Affine::Place(own * -0.5f, 0, {1, 1}), own);
  }

  static bool HasInside(const Json& layers) {
    return std::any_of(layers.Items().begin(), layers.Items().end(),
                       [](const Json& layer) { return layer.Get("inside", false); });
  }

  void Emoji(const Json& layer, const Affine& place, Vec2 size, float opacity, bool inside) {
    const Surface image = ReadEmoji(layer["emoji"].AsText());
    if (layer.Has("tint")) Recolor(image, ReadColor(layer["tint"]));
    const auto width = static_cast<float>(image->w), height = static_cast<float>(image->h);
    const float fit = std::min(size.x / width, size.y / height);
    const float scale = layer.Has("size") ? Number(layer["size"]) / height : fit;
    const Surface drawn = NewSurface(_width, _height);
    Stamp(drawn, image, Affine::Place({}, 0, {_density, _density}) * place * Affine::Place({}, 0, {scale, scale}) *
                            Affine::Place({-width / 2, -height / 2}, 0, {1, 1}));
    Put(drawn, opacity, inside);
  }

  void Put(const Surface& drawn, float opacity, bool inside) {
    Flush();
    if (!_canvas) _canvas = NewSurface(_width, _height);
    Blend(_canvas, drawn, opacity, inside);
  }

  void Flush() {
    if (_shapes.empty()) return;
    const std::string svg =
        fmt::format("<svg xmlns=\"http://www.w3.org/2000/svg\" width=\"{0}\" height=\"{1}\">{2}</svg>", _width,
                    _height, _shapes);
    _shapes.clear();
    Surface drawn(IMG_LoadSizedSVG_RW(SDL_RWFromConstMem(svg.data(), static_cast<int>(svg.size())), _width, _height));
    if (!drawn) throw std::runtime_error(std::string("can't draw the shapes: ") + IMG_GetError());
    if (drawn->format->format != SDL_PIXELFORMAT_RGBA32)
      drawn.reset(SDL_ConvertSurfaceFormat(drawn.get(), SDL_PIXELFORMAT_RGBA32, 0));
    if (!_canvas && !_shapesAreInside && drawn->w == _width && drawn->h == _height)
      _canvas = std::move(drawn);
    else
      Put(drawn, 1, _shapesAreInside);
  }

  void Shape(const Json& layer, const Affine& place, float opacity, float shade) {
    std::string shape;
    const auto out = std::back_inserter(shape);
    if (layer.Has("circle")) {
      const std::vector<float> n = Numbers(layer["circle"], 3, 3);
      fmt::format_to(out, "<circle cx=\"{}\" cy=\"{}\" r=\"{}\"", n[0], n[1], n[2]);
    } else if (layer.Has("ellipse")) {
      const std::vector<float> n = Numbers(layer["ellipse"], 4, 4);
      fmt::format_to(out, "<ellipse cx=\"{}\" cy=\"{}\" rx=\"{}\" ry=\"{}\"", n[0], n[1], n[2], n[3]);
    } else if (layer.Has("rect")) {
      const std::vector<float> n = Numbers(layer["rect"], 4, 4);
      const float round = std::min({Number(layer, "round", 0), n[2] / 2, n[3] / 2});
      fmt::format_to(out, "<rect x=\"{}\" y=\"{}\" width=\"{}\" height=\"{}\"", n[0], n[1], n[2], n[3]);
      if (round > 0) fmt::format_to(out, " rx=\"{0}\" ry=\"{0}\"", round);
    } else if (layer.Has("polygon")) {
      shape = "<polygon points=\"";
      for (const float n : Numbers(layer["polygon"], 6, 10000)) fmt::format_to(out, "{} ", n);
      shape += '"';
    } else if (layer.Has("path")) {
      shape = "<path d=\"" + CheckedPath(layer["path"].AsText()) + "\"";
    } else {
      throw std::runtime_error("it has no shape");
    }

    const Json& fill = layer["fill"];
    const float width = Number(layer, "width", 2), edge = Number(layer, "edge", 0);
    std::string paint = "none";
    if (!fill.IsNull()) paint = Fill(fill, Number(layer, "soft", 0), shade);
    fmt::format_to(out, " fill=\"{}\"", paint);
    if (fill.IsText()) fmt::format_to(out, " fill-opacity=\"{}\"", ReadColor(fill).a);
    if (layer.Has("stroke") || (edge > 0 && !fill.IsNull())) {
      const Color color = Shaded(layer.Has("stroke") ? ReadColor(layer["stroke"]) : Shaded(Average(fill), -3), shade);
      fmt::format_to(out, " stroke=\"{}\" stroke-opacity=\"{}\" stroke-width=\"{}\"", Code(color), color.a,
                     layer.Has("stroke") ? width : edge);
      shape += " stroke-linecap=\"round\" stroke-linejoin=\"round\"";
    }
    if (opacity < 1) fmt::format_to(out, " opacity=\"{}\"", Clamp01(opacity));
    const Affine whole = Affine::Place({}, 0, {_density, _density}) * place;
    fmt::format_to(out, " transform=\"matrix({} {} {} {} {} {})\"/>", whole.a, whole.b, whole.c, whole.d, whole.e,
                   whole.f);
    _shapes += shape;
  }

  // Only what path data is made of gets into the SVG text.
  static const std::string& CheckedPath(const std::string& path) {
    int digits = 0;
    for (const char c : path) {
      digits = c >= '0' && c <= '9' ? digits + 1 : 0;
      if (digits > 6 || std::string_view("MmLlHhVvCcSsQqTtAaZz0123456789.,+- \n").find(c) == std::string_view::npos)
        throw std::runtime_error(std::string("the path has a fault at \"") + c + "\"");
    }
    if (path.empty() || (path[0] != 'M' && path[0] != 'm')) throw std::runtime_error("a path starts with M");
    return path;
  }

  static std::string Code(Color color) {
    const auto part = [](float value) { return std::lround(Clamp01(value) * 255); };
    return fmt::format("#{:02x}{:02x}{:02x}", part(color.r), part(color.g), part(color.b));
  }

  // The colours of a gradient in their order.
  static std::vector<Color> Stops(const Json& fill) {
    std::vector<Color> stops;
    for (const char* key : {"from", "center", "middle", "to", "edge"})
      if (fill.Has(key)) stops.push_back(ReadColor(fill[key]));
    if (stops.size() < 2) throw std::runtime_error("a gradient has \"from\" and \"to\", or \"center\" and \"edge\"");
    return stops;
  }
  static Color Average(const Json& fill) {
    if (fill.IsText()) return ReadColor(fill);
    const std::vector<Color> stops = Stops(fill);
    const Color a = stops.front(), b = stops.back();
    return {(a.r + b.r) / 2, (a.g + b.g) / 2, (a.b + b.b) / 2, std::max(a.a, b.a)};
  }

  // The value of a "fill" attribute; gradients are written before the shape that wants them.
  std::string Fill(const Json& fill, float soft, float shade) {
    std::vector<Color> stops;
    float angle = 60;  // light falls from the upper left
    if (fill.IsText()) {
      const Color color = Shaded(ReadColor(fill), shade);
      if (soft == 0) return Code(color);
      stops = {Shaded(color, soft), Shaded(color, -soft)};
    } else {
      stops = Stops(fill);
      for (Color& stop : stops) stop = Shaded(stop, shade);
      angle = Number(fill, "angle", 90);
    }
    const std::string id = fmt::format("g{}", ++_gradients);
    const auto out = std::back_inserter(_shapes);
    const bool isRound = !fill.IsText() && fill.Has("center");
    if (isRound) {
      fmt::format_to(out, "<radialGradient id=\"{}\" cx=\"0.5\" cy=\"0.5\" r=\"0.5\">", id);
    } else {
      const float x = std::cos(angle * 0.01745329f) / 2, y = std::sin(angle * 0.01745329f) / 2;
      fmt::format_to(out, "<linearGradient id=\"{}\" x1=\"{}\" y1=\"{}\" x2=\"{}\" y2=\"{}\">", id, 0.5f - x, 0.5f - y,
                     0.5f + x, 0.5f + y);
    }
    for (size_t i = 0; i < stops.size(); ++i)
      fmt::format_to(out, "<stop offset=\"{}\" stop-color=\"{}\" stop-opacity=\"{}\"/>",
                     static_cast<float>(i) / static_cast<float>(stops.size() - 1), Code(stops[i]),
                     fill.IsText() ? 1 : stops[i].a);
    _shapes += isRound ? "</radialGradient>" : "</linearGradient>";
    return "url(#" + id + ")";
  }

  int _width, _height;
  float _density;
  Vec2 _size;
  Surface _canvas;
  std::string _shapes;  // not yet on the canvas
  bool _shapesAreInside = false;
  int _gradients = 0;
};

}  // namespace

void SurfaceEnd::operator()(SDL_Surface* surface) const { SDL_FreeSurface(surface); }

Surface PictureComposer::Compose(const Json& record, float density) {
  const Vec2 size = Pair(record.At("size"));
  const auto pixels = [density](float length) { return static_cast<int>(std::ceil(length * density - 0.001f)); };
  if (!(density > 0) || size.x <= 0 || size.y <= 0 || size.x * density > kLargest || size.y * density > kLargest)
    throw std::runtime_error("the size can't be drawn");
  Drawing drawing(std::max(1, pixels(size.x)), std::max(1, pixels(size.y)), density, size);
  drawing.Layers(record["layers"], {}, size);
  return drawing.Finish();
}

}  // namespace seaside
