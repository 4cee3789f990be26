/*
 * Draws a resolved picture record into a surface of pixels. Compose checks the size and hands the
 * layers to a Drawing, which walks them from bottom to top through Repeated, Wrapped and Layer,
 * passing a transform down, until Shape writes SVG text. The text gathers in one batch as long as
 * the mode stays the same, and Flush rasterises it onto the canvas. Whatever else goes on the
 * canvas must flush first, or the painting order breaks. Faults are thrown, and each level of
 * layers adds its number to the message.
 */
#include "engine/draw/PictureComposer.h"

#include "engine/base/Numbers.h"
#include "engine/base/Random.h"
#include "engine/base/Text.h"
#include "engine/draw/PixelCanvas.h"

#include <SDL2/SDL.h>
#include <SDL2/SDL_image.h>
#include <fmt/format.h>

#include <charconv>
#include <utility>

namespace seaside {

namespace {

constexpr int kLargest = 4096;       // pixels a side
constexpr float kFarthest = 100000;  // larger numbers are a slip, and more than the rasteriser can take
constexpr int kMostRepeats = 2000;
// What every shade moves towards, so that all pictures stand in the same light.
constexpr Color kShade{0.29f, 0.16f, 0.34f, 1}, kLight{1, 0.97f, 0.84f, 1};
// The share of the remaining way to the goal that one step covers.
constexpr float kShadeStep = 0.09f, kLightStep = 0.14f;

float Number(const Json& value) {
  const float number = value.AsFloat();
  // Written as a negation so that NaN, which fails every comparison, is refused too.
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
  // Steps shrink as the goal gets nearer and don't reach it: two steps darker cover 1 - 0.91 *
  // 0.91, about 17% of the way. Zero steps leave the colour as it is, and the opacity never
  // changes.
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
  // The number must reach the end of the text, otherwise "#12x456" would pass as 12.
  if (error != std::errc() || end != code.data() + code.size()) throw fault();
  // Six digits get full opacity as their last byte: "#204060" becomes 204060FF, so both forms are
  // taken apart in the same way.
  if (code.size() == 7) bits = bits << 8 | 0xFF;
  const auto part = [bits](int shift) { return static_cast<float>(bits >> shift & 0xFF) / 255; };
  Color color{part(24), part(16), part(8), part(0)};
  // Changes apply in the order they are written. Shares multiply, so "50% 50%" leaves a quarter,
  // and a share above 100% counts as 100%.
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

// --- layers ---

// Where a repeated shape stands, the same in every run.
class Jitter {
 public:
  // Unsigned arithmetic wraps around, so a negative seed works as well.
  explicit Jitter(int seed) : _numbers{static_cast<uint32_t>(seed) * 747796405u + 2891336453u} {}
  float Next() {  // -1 to 1
    uint32_t bits = _numbers.Next();
    bits = (bits ^ bits >> 15) * 2246822519u;
    // The upper 24 bits fit a float exactly. They run from 0 to 16777215, and the division makes
    // that 0 to 2, so both -1 and 1 can occur.
    return static_cast<float>(bits >> 8) / 8388607.5f - 1;
  }

 private:
  Lcg _numbers;
};

// The bounds of path data, curves by their control points. Throws when it is no path data.
Box BoxOfPath(std::string_view path) {
  // The two lists go together by index: "m" takes 2 numbers, "a" takes 7 and "z" none.
  static constexpr std::string_view kCommands = "mlhvcsqtaz";
  static constexpr int kCounts[] = {2, 2, 1, 1, 6, 4, 4, 2, 7, 0};
  const char *next = path.data(), *end = next + path.size();
  const auto fault = [&] {
    return std::runtime_error(fmt::format("the path has a fault at character {}", next - path.data() + 1));
  };
  const auto skip = [&] {
    while (next < end && (*next == ' ' || *next == ',' || *next == '\n')) ++next;
  };
  Vec2 pen, start, control;
  Box box;
  char command = 0;
  bool isFirst = true;
  for (skip(); next < end; skip()) {
    const char letter = static_cast<char>(*next | 0x20);
    // Without a new letter the last command goes on, so "L 1 1 2 2" gives two lines.
    if (letter >= 'a' && letter <= 'z') command = *next++;
    const char kind = static_cast<char>(command | 0x20);
    const size_t index = kCommands.find(kind);
    if (index == kCommands.npos || (isFirst && kind != 'm')) throw fault();
    const int count = kCounts[index];
    if (count == 0) {
      pen = control = start;
      command = 0;  // numbers can't follow
      continue;
    }
    float n[7];
    for (int i = 0; i < count; ++i) {
      skip();
      // The fixed format knows no exponent: "1e5" is read as 1, and the "e" then fails as a
      // command. The flags of an arc need a space or comma between them, as "01" would be read as
      // a single number.
      const auto [after, error] = std::from_chars(next, end, n[i], std::chars_format::fixed);
      if (error != std::errc() || !(std::abs(n[i]) <= kFarthest)) throw fault();
      next = after;
    }
    // Small letters count from the pen: with the pen at 10,10 "l 5 0" leads to 15,10, while "L 5
    // 0" leads to 5,0.
    const Vec2 base = command == kind ? pen : Vec2();
    const auto reach = [&](Vec2 point) {
      // The first point replaces the default box, so the bounds hold nothing but points of the
      // path.
      if (isFirst) box = {point, point};
      isFirst = false;
      box.Include(point);
    };
    // The first control point of "s" and "t" is the last one mirrored at the pen. After a line
    // `control` equals the pen, and so does the mirrored point.
    const Vec2 mirrored = pen + pen - control;
    // The last two numbers are the end point. "h" and "v" have just one, and the two lines below
    // correct the result for them.
    Vec2 to = base + Vec2{n[count > 1 ? count - 2 : 0], n[count - 1]};
    if (kind == 'h') to = {base.x + n[0], pen.y};
    if (kind == 'v') to = {pen.x, base.y + n[0]};
    control = to;
    // A curve stays within the hull of its ends and control points, so including those is enough.
    // "q" also includes the mirrored point, which can only make the box larger.
    if (kind == 'c' || kind == 's' || kind == 'q') {
      control = base + Vec2{n[count - 4], n[count - 3]};
      reach(control);
      reach(kind == 'c' ? base + Vec2{n[0], n[1]} : mirrored);
    } else if (kind == 't') {
      reach(control = mirrored);
    } else if (kind == 'a') {
      // A rough square around both ends. SVG enlarges radii that can't span the ends, so half
      // their distance counts too: ends 10 apart with radii of 3 give 5. A large arc can go a
      // whole diameter away from an end, hence the doubling.
      const float radius =
          std::max({std::abs(n[0]), std::abs(n[1]), Length(to - pen) / 2}) * (n[3] != 0 ? 2 : 1);
      for (const Vec2 point : {pen, to})
        for (const float side : {-radius, radius}) reach(point + Vec2{side, side});
    }
    pen = to;
    reach(pen);
    if (kind == 'm') {
      start = pen;
      command = command == 'm' ? 'l' : 'L';  // further pairs are lines
    }
  }
  if (isFirst) throw std::runtime_error("the path is empty");
  return box;
}

// One canvas. Shapes are collected as SVG text and rasterised together.
class Drawing {
 public:
  // The canvas is measured in pixels, but layers and transforms stay in picture units until Shape
  // applies the density.
  Drawing(int width, int height, float density) : _canvas(width, height), _density(density) {}

  void Layers(const Json& layers, const Affine& place, Vec2 size) {
    for (size_t i = 0; i < layers.Size(); ++i) {
      try {
        Repeated(layers[i], place, size);
      } catch (const std::exception& error) {
        throw std::runtime_error("layer " + std::to_string(i + 1) + ": " + error.what());
      }
    }
  }

  PixelCanvas& Finish() {
    Flush();
    return _canvas;
  }

 private:
  using Mode = PixelCanvas::Mode;

  // Draws the layer once, or `count` times; a count of 0 draws nothing. Copy number i is moved by
  // i steps, so the first one has no step, just its jitter.
  void Repeated(const Json& layer, const Affine& place, Vec2 size) {
    const Json& repeat = layer["repeat"];
    if (repeat.IsNull()) return Wrapped(layer, place, {}, size, 0);
    const int count = repeat.At("count").AsInt();
    if (count < 0 || count > kMostRepeats) throw std::runtime_error("can't repeat it that often");
    const Vec2 step = repeat.Has("step") ? Pair(repeat["step"]) : Vec2();
    const Vec2 jitter = repeat.Has("jitter") ? Pair(repeat["jitter"]) : Vec2();
    const float turn = Number(repeat, "turn", 0), grow = Number(repeat, "scale", 0);
    const float shade = Number(repeat, "shade", 0);
    const Vec2 middle = MiddleOf(layer) + AtOf(layer, size);
    Jitter chance(repeat.Get("seed", 1));
    for (int i = 0; i < count; ++i) {
      // Five numbers are drawn for a copy, with the one for the shade below, whether the layer
      // uses them or not. Adding "turn" to a record therefore doesn't move its copies.
      const float x = chance.Next(), y = chance.Next(), angle = chance.Next(), scale = chance.Next();
      const Vec2 moved = step * static_cast<float>(i) + jitter * Vec2{x, y};
      // Read from the right: the middle goes to the origin, is scaled and turned there, and then
      // goes to its new place. With a "scale" of 0.2 the copies are 0.8 to 1.2 times as large.
      const Affine own = Affine::Place(middle + moved, turn * angle, Vec2{1, 1} * (1 + grow * scale)) *
                         Affine::Place(-middle, 0, {1, 1});
      Wrapped(layer, place, own, size, shade * chance.Next());
    }
  }

  void Wrapped(const Json& layer, const Affine& place, const Affine& own, Vec2 size, float shade) {
    // What hangs over one side reappears at the other: in a picture 100 wide, a shape centred at
    // 95 is also drawn at -5 and 195. The shift lies outside `own`, so these copies have the same
    // jitter.
    if (layer.Get("wraps", false))
      for (const float side : {-size.x, size.x})
        Layer(layer, place * Affine::Place({side, 0}, 0, {1, 1}) * own, size, shade);
    Layer(layer, place * own, size, shade);
  }

  static Vec2 AtOf(const Json& layer, Vec2 size) {
    if (layer.Has("at")) return Pair(layer["at"]);
    // A layer with a size, such as a shown picture, stands in the middle of what surrounds it by
    // default; other shapes keep their own coordinates.
    return layer.Has("size") ? size * 0.5f : Vec2();
  }

  // Turning and scaling happen about this point of the layer.
  static Vec2 MiddleOf(const Json& layer) {
    if (layer.Has("circle") || layer.Has("ellipse")) {
      const Json& shape = layer[layer.Has("circle") ? "circle" : "ellipse"];
      return {Number(shape[0]), Number(shape[1])};
    }
    if (layer.Has("rect")) {
      const std::vector<float> rect = Numbers(layer["rect"], 4, 4);
      return {rect[0] + rect[2] / 2, rect[1] + rect[3] / 2};
    }
    // Paths and groups turn about their origin. For a group with a size this is its middle,
    // because Group shifts it by half.
    return layer.Has("polygon") ? BoxOfPoints(Numbers(layer["polygon"], 6, 10000)).Center() : Vec2();
  }
  static Box BoxOfPoints(const std::vector<float>& points) {
    Box box{{points[0], points[1]}, {points[0], points[1]}};
    for (size_t i = 0; i + 1 < points.size(); i += 2) box.Include({points[i], points[i + 1]});
    return box;
  }

  void Layer(const Json& layer, const Affine& outer, Vec2 size, float shade) {
    const float opacity = Number(layer, "opacity", 1);
    const Mode mode = ModeOf(layer);
    const Vec2 middle = MiddleOf(layer);
    const Vec2 scale = layer.Has("scale") ? Pair(layer["scale"]) : Vec2{1, 1};
    const Affine place = outer * Affine::Place(AtOf(layer, size) + middle, Number(layer, "turn", 0), scale) *
                         Affine::Place(-middle, 0, {1, 1});

    const Json& group = layer["group"];
    // A tint or dye changes finished pixels and would otherwise change those below as well. A
    // group's opacity must apply to the whole, or its overlapping layers would show through one
    // another.
    if (layer.Has("tint") || layer.Has("dye") ||
        (group.IsArray() && (opacity < 1 || mode != Mode::Over || IsApart(group)))) {
      // The same size and density let `place` hold on both canvases. Opacity and mode wait for Put
      // below; passing them to Shape too would apply them twice.
      Drawing apart(_canvas.Width(), _canvas.Height(), _density);
      if (group.IsArray())
        apart.Group(layer, place, size);
      else
        apart.Shape(layer, place, 1, shade, Mode::Over);
      PixelCanvas& drawn = apart.Finish();
      if (layer.Has("tint")) drawn.Recolor(ReadColor(layer["tint"]));
      if (layer.Has("dye")) drawn.Dye(ReadColor(layer["dye"]));
      return Put(drawn, opacity, mode);
    }
    if (group.IsArray()) return Group(layer, place, size);
    Shape(layer, place, opacity, shade, mode);
  }

  void Group(const Json& layer, const Affine& place, Vec2 size) {
    if (!layer.Has("size")) return Layers(layer["group"], place, size);
    const Vec2 own = Pair(layer["size"]);
    // Puts the middle of the group on the origin: with a size of 40 by 20, its point 20,10 lands
    // there. The layers inside see the group's size instead of the outer one.
    Layers(layer["group"], place * Affine::Place(own * -0.5f, 0, {1, 1}), own);
  }

  static Mode ModeOf(const Json& layer) {
    return layer.Get("inside", false) ? Mode::Inside : layer.Get("cuts", false) ? Mode::Cut : Mode::Over;
  }
  // Layers that touch only what their own group has painted need a canvas for it.
  static bool IsApart(const Json& layers) {
    return std::any_of(layers.Items().begin(), layers.Items().end(),
                       [](const Json& layer) { return ModeOf(layer) != Mode::Over; });
  }

  void Put(const PixelCanvas& drawn, float opacity, Mode mode) {
    // The collected shapes lie below `drawn`, so they go first.
    Flush();
    _canvas.Put(drawn, opacity, mode);
  }

  // Puts the collected shapes on the canvas.
  void Flush() {
    if (_shapes.empty()) return;
    // Emptied before anything can return or throw, as Reach starts new bounds when there are no
    // shapes.
    const std::string shapes = std::exchange(_shapes, {});
    const auto edge = [](float value, int most) {
      return static_cast<int>(std::clamp(value, 0.0f, float(most)));
    };
    // The area gets a pixel of margin for smooth edges. Bounds from 10.4 to 20.6 give 9 to 22,
    // which is 13 pixels wide. Clamping comes before the conversion to int, which has no defined
    // result for numbers out of its range.
    const int left = edge(_bounds.min.x - 1, _canvas.Width()),
              top = edge(_bounds.min.y - 1, _canvas.Height());
    const int width = edge(_bounds.max.x + 2, _canvas.Width()) - left;
    const int height = edge(_bounds.max.y + 2, _canvas.Height()) - top;
    if (width <= 0 || height <= 0) return;
    const std::string svg = fmt::format(
        "<svg xmlns=\"http://www.w3.org/2000/svg\" width=\"{}\" height=\"{}\"><g transform=\"translate({} "
        "{})\">{}</g></svg>",
        width, height, -left, -top, shapes);
    // SDL reads the text in place, so `svg` must outlive the loading. The loader doesn't close the
    // stream, which is why it is closed here even if loading failed.
    SDL_RWops* text = SDL_RWFromConstMem(svg.data(), static_cast<int>(svg.size()));
    Surface drawn(IMG_LoadSizedSVG_RW(text, width, height));
    SDL_RWclose(text);
    if (!drawn) throw std::runtime_error(std::string("can't draw the shapes: ") + IMG_GetError());
    if (drawn->format->format != SDL_PIXELFORMAT_RGBA32)
      drawn.reset(SDL_ConvertSurfaceFormat(drawn.get(), SDL_PIXELFORMAT_RGBA32, 0));
    _canvas.Put(std::move(drawn), left, top, _mode);
  }

  void Shape(const Json& layer, const Affine& place, float opacity, float shade, Mode mode) {
    const Affine whole = Affine::Place({}, 0, {_density, _density}) * place;
    std::string shape;
    const auto out = std::back_inserter(shape);
    Box box;
    if (layer.Has("circle") || layer.Has("ellipse")) {
      const bool isCircle = layer.Has("circle");
      std::vector<float> n = isCircle ? Numbers(layer["circle"], 3, 3) : Numbers(layer["ellipse"], 4, 4);
      if (isCircle) n.push_back(n[2]);
      if (layer["fill"].Has("center")) {
        PixelCanvas glow(_canvas.Width(), _canvas.Height());
        // The transform carries a circle of radius 1 onto the ellipse. The layer ends here, so its
        // stroke, edge and shade play no part in a glow.
        glow.DrawGlow(Stops(layer["fill"]), whole * Affine::Place({n[0], n[1]}, 0, {n[2], n[3]}));
        return Put(glow, opacity, mode);
      }
      box = {{n[0] - n[2], n[1] - n[3]}, {n[0] + n[2], n[1] + n[3]}};
      fmt::format_to(out, "<ellipse cx=\"{}\" cy=\"{}\" rx=\"{}\" ry=\"{}\"", n[0], n[1], n[2], n[3]);
    } else if (layer.Has("rect")) {
      const std::vector<float> n = Numbers(layer["rect"], 4, 4);
      // Corners can't be rounder than half the shorter side: a "round" of 8 becomes 5 on a
      // rectangle of 40 by 10.
      const float round = std::min({Number(layer, "round", 0), n[2] / 2, n[3] / 2});
      box = {{n[0], n[1]}, {n[0] + n[2], n[1] + n[3]}};
      fmt::format_to(out, "<rect x=\"{}\" y=\"{}\" width=\"{}\" height=\"{}\"", n[0], n[1], n[2], n[3]);
      if (round > 0) fmt::format_to(out, " rx=\"{0}\" ry=\"{0}\"", round);
    } else if (layer.Has("polygon")) {
      shape = "<polygon points=\"";
      const std::vector<float> n = Numbers(layer["polygon"], 6, 10000);
      box = BoxOfPoints(n);
      for (const float value : n) fmt::format_to(out, "{} ", value);
      shape += '"';
    } else if (layer.Has("path")) {
      // This is also the check of the text, which goes into the attribute unchanged. A quote mark,
      // for example, throws here instead of ending the attribute early.
      box = BoxOfPath(layer["path"].AsText());
      shape = "<path d=\"" + layer["path"].AsText() + "\"";
    } else {
      throw std::runtime_error("it has no shape");
    }
    // One batch has one mode. This must come before Reach and Fill, which already write to the new
    // batch.
    if (mode != _mode) Flush();
    _mode = mode;

    const Json& fill = layer["fill"];
    const float width = Number(layer, "width", 2), edge = Number(layer, "edge", 0);
    const float around = std::max(width, edge);
    // Must run before Fill, whose gradient text would make Reach take the batch as begun and keep
    // the bounds of the last one. A stroke reaches out by half its width, and round joins add no
    // spikes, so `around` is ample.
    Reach(whole, {box.min - Vec2{around, around}, box.max + Vec2{around, around}});
    std::string paint = "none";
    if (!fill.IsNull()) paint = Fill(fill, Number(layer, "soft", 0), shade);
    fmt::format_to(out, " fill=\"{}\"", paint);
    // Code drops the opacity, so it is written separately. Gradients carry it in their stops
    // instead, except for soft ones, which are made from a plain colour and rely on this line.
    if (fill.IsText()) fmt::format_to(out, " fill-opacity=\"{}\"", ReadColor(fill).a);
    if (layer.Has("stroke") || (edge > 0 && !fill.IsNull())) {
      // Without a stroke of its own, the edge takes the fill's average colour, three steps darker.
      // If a layer has both, the stroke wins and sets the width.
      const Color color =
          Shaded(layer.Has("stroke") ? ReadColor(layer["stroke"]) : Shaded(Average(fill), -3), shade);
      fmt::format_to(out, " stroke=\"{}\" stroke-opacity=\"{}\" stroke-width=\"{}\"", Code(color), color.a,
                     layer.Has("stroke") ? width : edge);
      shape += " stroke-linecap=\"round\" stroke-linejoin=\"round\"";
    }
    if (opacity < 1) fmt::format_to(out, " opacity=\"{}\"", Clamp01(opacity));
    fmt::format_to(out, " transform=\"matrix({} {} {} {} {} {})\"/>", whole.a, whole.b, whole.c, whole.d,
                   whole.e, whole.f);
    _shapes += shape;
  }

  void Reach(const Affine& place, const Box& box) {
    if (_shapes.empty()) _bounds = {place.Apply(box.min), place.Apply(box.min)};
    // A turned box can reach furthest with any of its corners, so two of them wouldn't do.
    for (const Vec2 corner : {box.min, box.max, Vec2{box.min.x, box.max.y}, Vec2{box.max.x, box.min.y}})
      _bounds.Include(place.Apply(corner));
  }

  static std::string Code(Color color) {
    const auto part = [](float value) { return std::lround(Clamp01(value) * 255); };
    return fmt::format("#{:02x}{:02x}{:02x}", part(color.r), part(color.g), part(color.b));
  }

  // The colours of a gradient in their order.
  static std::vector<Color> Stops(const Json& fill) {
    std::vector<Color> stops;
    // This list sets the order of the stops, not the record.
    for (const char* key : {"from", "center", "middle", "to", "edge"})
      if (fill.Has(key)) stops.push_back(ReadColor(fill[key]));
    if (stops.size() < 2)
      throw std::runtime_error("a gradient has \"from\" and \"to\", or \"center\" and \"edge\"");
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
      // A "soft" of 2 runs from two steps lighter to two steps darker.
      stops = {Shaded(color, soft), Shaded(color, -soft)};
    } else {
      stops = Stops(fill);
      for (Color& stop : stops) stop = Shaded(stop, shade);
      angle = Number(fill, "angle", 90);
    }
    // The number isn't reset by Flush, so no two gradients of a drawing share an id.
    const std::string id = fmt::format("g{}", ++_gradients);
    const auto out = std::back_inserter(_shapes);
    const bool isRound = !fill.IsText() && fill.Has("center");
    if (isRound) {
      fmt::format_to(out, "<radialGradient id=\"{}\" cx=\"50%\" cy=\"50%\" r=\"50%\">", id);
    } else {
      // The line runs through the middle of the shape's box. 90 degrees goes straight down, from
      // 50%,0% to 50%,100%; 60 degrees goes from about 25%,7% to 75%,93%.
      const float x = std::cos(angle * 0.01745329f) * 50, y = std::sin(angle * 0.01745329f) * 50;
      fmt::format_to(out,
                     "<linearGradient id=\"{}\" x1=\"{:.2f}%\" y1=\"{:.2f}%\" x2=\"{:.2f}%\" y2=\"{:.2f}%\">",
                     id, 50 - x, 50 - y, 50 + x, 50 + y);
    }
    for (size_t i = 0; i < stops.size(); ++i)
      fmt::format_to(out, "<stop offset=\"{}\" stop-color=\"{}\" stop-opacity=\"{}\"/>",
                     static_cast<float>(i) / static_cast<float>(stops.size() - 1), Code(stops[i]),
                     fill.IsText() ? 1 : stops[i].a);
    _shapes += isRound ? "</radialGradient>" : "</linearGradient>";
    return "url(#" + id + ")";
  }

  PixelCanvas _canvas;
  float _density;
  std::string _shapes;  // not yet on the canvas
  Box _bounds;          // of these, in its pixels
  Mode _mode = Mode::Over;
  int _gradients = 0;
};

}  // namespace

void SurfaceEnd::operator()(SDL_Surface* surface) const { SDL_FreeSurface(surface); }

Surface PictureComposer::Compose(const Json& record, float density) {
  const Vec2 size = Pair(record.At("size"));
  const auto pixels = [density](float length) {
    // The small deduction absorbs rounding errors: 110.0003 stays 110 pixels, while 110.4 becomes
    // 111.
    return static_cast<int>(std::ceil(length * density - 0.001f));
  };
  // Comes before the conversion to int, so the products are known to be in range. The negation
  // refuses a density of NaN as well.
  if (!(density > 0) || size.x <= 0 || size.y <= 0 || size.x * density > kLargest ||
      size.y * density > kLargest)
    throw std::runtime_error("the size can't be drawn");
  Drawing drawing(std::max(1, pixels(size.x)), std::max(1, pixels(size.y)), density);
  drawing.Layers(record["layers"], {}, size);
  return drawing.Finish().Take();
}

}  // namespace seaside
