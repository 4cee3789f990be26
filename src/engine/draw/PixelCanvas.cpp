/*
 * Blends layers of RGBA pixels on the CPU, draws round gradients and changes the colours of what
 * is painted. Both kinds of Put end in Blend, except that a picture of full size can become the
 * canvas itself. Blend and DrawGlow record in _painted the rectangle that may hold paint;
 * EachPixel, and through it Dye and Recolor, visits nothing outside it. Take hands the surface
 * over and leaves the canvas without one, so it has to be the last call.
 */
#include "engine/draw/PixelCanvas.h"

#include "engine/base/Numbers.h"

#include <SDL2/SDL.h>

namespace seaside {

namespace {

uint8_t ToByte(float value) { return static_cast<uint8_t>(Clamp01(value) * 255 + 0.5f); }
// a * b / 255, rounded to the nearest number, so 255 times 255 stays 255.
uint32_t Share(uint32_t a, uint32_t b) { return (a * b + 127) / 255; }

// Brightness, and how far red and blue stand out of it.
struct Tone {
  explicit Tone(const uint8_t* pixel)
      : light((0.3f * pixel[0] + 0.59f * pixel[1] + 0.11f * pixel[2]) / 255),
        u(pixel[0] / 255.0f - light),
        v(pixel[2] / 255.0f - light) {}
  float light, u, v;
};

}  // namespace

PixelCanvas::PixelCanvas(int width, int height)
    : _surface(SDL_CreateRGBSurfaceWithFormat(0, width, height, 32, SDL_PIXELFORMAT_RGBA32)) {
  if (!_surface) throw std::runtime_error(SDL_GetError());
}
int PixelCanvas::Width() const { return _surface->w; }
int PixelCanvas::Height() const { return _surface->h; }

PixelCanvas::Pixel* PixelCanvas::Row(const Surface& surface, int y) {
  // The pitch counts bytes and can exceed four times the width, so the row is found before the
  // cast to pixels.
  return reinterpret_cast<Pixel*>(static_cast<uint8_t*>(surface->pixels) + y * surface->pitch);
}

template <class Change>
void PixelCanvas::EachPixel(Change change) {
  for (int y = _painted.top; y < _painted.bottom; ++y) {
    Pixel* row = Row(_surface, y);
    for (int x = _painted.left; x < _painted.right; ++x)
      if (row[x][3] != 0) change(row[x]);
  }
}

// The pixels that the box can reach.
PixelCanvas::Area PixelCanvas::AreaOf(const Affine& place, Vec2 min, Vec2 max) const {
  // All four corners are needed, since a rotation can make any of them the outermost.
  Box box{place.Apply(min), place.Apply(min)};
  for (const Vec2 corner : {max, Vec2{min.x, max.y}, Vec2{max.x, min.y}}) box.Include(place.Apply(corner));
  const auto edge = [](float value, int most) {
    return static_cast<int>(std::clamp(value, 0.0f, float(most)));
  };
  // The margin leaves room for soft edges, and right and bottom are exclusive: 10.4 to 20.6
  // becomes 9 to 22. Clamping keeps the loops inside the surface.
  return {edge(box.min.x - 1, Width()), edge(box.min.y - 1, Height()), edge(box.max.x + 2, Width()),
          edge(box.max.y + 2, Height())};
}

Surface PixelCanvas::Take() {
  constexpr int kFaint = 16;  // so little paint has hardly a colour of its own
  for (int y = 0; y < Height(); ++y) {
    Pixel* row = Row(_surface, y);
    const Pixel* rows[] = {Row(_surface, std::max(y - 1, 0)), Row(_surface, std::min(y + 1, Height() - 1))};
    for (int x = 0; x < Width(); ++x) {
      if (row[x][3] >= kFaint) continue;
      const uint8_t* best = row[x];
      const uint8_t* near[] = {rows[0][x], rows[1][x], row[std::max(x - 1, 0)],
                               row[std::min(x + 1, Width() - 1)]};
      // Only a neighbour with more alpha counts, and a tie keeps the earlier one. The colour alone
      // is copied; alpha stays, so the picture looks the same at its own size.
      for (const uint8_t* pixel : near)
        if (pixel[3] > best[3]) best = pixel;
      if (best != row[x]) std::copy_n(best, 3, row[x]);
    }
  }
  return std::move(_surface);
}

void PixelCanvas::Put(const PixelCanvas& above, float opacity, Mode mode) {
  Blend(above._surface, 0, 0, above._painted, opacity, mode);
}

void PixelCanvas::Put(Surface above, int left, int top, Mode mode) {
  if (mode == Mode::Over && _painted.right == 0 && above->w == Width() && above->h == Height()) {
    _painted = {0, 0, Width(), Height()};
    _surface = std::move(above);
    return;
  }
  // Cuts off what lies outside the canvas. With left = -10 and a width of 50, columns 0 to 40 are
  // filled, and Blend starts reading at column 10.
  const Area area{std::max(left, 0), std::max(top, 0), std::min(left + above->w, Width()),
                  std::min(top + above->h, Height())};
  Blend(above, left, top, area, 1, mode);
}

void PixelCanvas::Blend(const Surface& above, int left, int top, const Area& area, float opacity, Mode mode) {
  if (area.left >= area.right || area.top >= area.bottom) return;
  const uint32_t strength = ToByte(opacity);
  for (int y = area.top; y < area.bottom; ++y) {
    Pixel* to = Row(_surface, y) + area.left;
    const Pixel* from = Row(above, y - top) + area.left - left;
    for (int x = area.left; x < area.right; ++x, ++to, ++from) {
      Pixel& pixel = *to;
      const Pixel& paint = *from;
      const uint32_t alpha = Share(paint[3], strength);
      if (alpha == 0) continue;
      if (mode == Mode::Cut) {
        pixel[3] = static_cast<uint8_t>(Share(pixel[3], 255 - alpha));
      } else if (mode == Mode::Inside) {
        // Alpha stays as it is, so clear pixels remain clear although their colour changes.
        for (int i = 0; i < 3; ++i)
          pixel[i] = static_cast<uint8_t>(Share(paint[i], alpha) + Share(pixel[i], 255 - alpha));
      } else if (alpha == 255 || pixel[3] == 0) {
        std::copy_n(paint, 3, pixel);
        pixel[3] = static_cast<uint8_t>(alpha);
      } else {
        // With straight alpha, each colour counts by its share of the resulting alpha. Paint of
        // alpha 128 over an opaque pixel gives below = 127 and sum = 255; 200 over 100 then
        // becomes 150.
        const uint32_t below = Share(pixel[3], 255 - alpha), sum = alpha + below;
        for (int i = 0; i < 3; ++i)
          pixel[i] = static_cast<uint8_t>((paint[i] * alpha + pixel[i] * below + sum / 2) / sum);
        pixel[3] = static_cast<uint8_t>(sum);
      }
    }
  }
  // The other modes never raise alpha, so the painted area can't grow.
  if (mode != Mode::Over) return;
  // An empty area must not be joined: its zeros would stretch the result to the top left corner.
  const bool isFirst = _painted.left == _painted.right;
  _painted = isFirst ? area
                     : Area{std::min(_painted.left, area.left), std::min(_painted.top, area.top),
                            std::max(_painted.right, area.right), std::max(_painted.bottom, area.bottom)};
}

void PixelCanvas::DrawGlow(const std::vector<Color>& colors, const Affine& place) {
  _painted = AreaOf(place, {-1, -1}, {1, 1});
  const Affine back = place.Inverse();
  // The mean radius in pixels turns distances in the unit circle into pixels, which makes the edge
  // about one pixel wide. At radius 10, cover is 1 at 0.95, a half at 1 and 0 at 1.05.
  const float radius = std::sqrt(std::abs(place.Determinant()));
  const auto last = static_cast<float>(colors.size() - 1);
  for (int y = _painted.top; y < _painted.bottom; ++y) {
    for (int x = _painted.left; x < _painted.right; ++x) {
      const float way = Length(back.Apply({float(x) + 0.5f, float(y) + 0.5f}));
      const float cover = Clamp01((1 - way) * radius + 0.5f);
      if (cover == 0) continue;
      const float at = Clamp01(way) * last;
      // The cap keeps from + 1 in the list at the very edge, where step becomes 1. It takes at
      // least two colours. With three, a way of 0.75 gives at = 1.5, halfway between the second
      // and the third.
      const size_t from = std::min(static_cast<size_t>(at), colors.size() - 2);
      const float step = at - static_cast<float>(from);
      const float part = step * step * (3 - 2 * step);  // no visible rings
      const Color &a = colors[from], &b = colors[from + 1];
      Pixel& pixel = Row(_surface, y)[x];
      pixel[0] = ToByte(Lerp(a.r, b.r, part));
      pixel[1] = ToByte(Lerp(a.g, b.g, part));
      pixel[2] = ToByte(Lerp(a.b, b.b, part));
      pixel[3] = ToByte(Lerp(a.a, b.a, part) * cover);
    }
  }
}

void PixelCanvas::Dye(Color dye) {
  const float shares[] = {dye.r, dye.g, dye.b};
  EachPixel([&](Pixel& pixel) {
    for (int i = 0; i < 3; ++i) pixel[i] = ToByte(pixel[i] / 255.0f * shares[i]);
  });
}

void PixelCanvas::Recolor(Color tint) {
  float sum = 0, light = 0, u = 0, v = 0;
  EachPixel([&](const Pixel& pixel) {
    const Tone tone(pixel);
    // Vivid pixels decide the main hue; the small constant lets greys count too, so that a grey
    // picture still gets a mean brightness.
    const float weight = pixel[3] * (0.02f + tone.u * tone.u + tone.v * tone.v);
    sum += weight;
    light += tone.light * weight;
    u += tone.u * weight;
    v += tone.v * weight;
  });
  if (sum == 0) return;
  // The limits keep both divisions by light and 1 - light below from reaching zero.
  light = std::clamp(light / sum, 0.05f, 0.95f);
  const float strength = std::hypot(u, v), goal[] = {tint.r, tint.g, tint.b};
  // u and v are still weighted sums, hence the division. A picture that is grey on the whole is
  // recoloured everywhere; this also covers a strength of 0, for which alike means nothing.
  const bool isGrey = strength / sum < 0.04f;
  EachPixel([&](Pixel& pixel) {
    const Tone tone(pixel);
    const float own = std::hypot(tone.u, tone.v);
    // 1 the same hue, -1 its opposite.
    const float alike = own > 0 ? (tone.u * u + tone.v * v) / (own * strength) : 0;
    // Fades out towards grey and towards other hues, which avoids hard borders: full from own =
    // 1/6 and alike = 1/6, nothing from alike = -1/6 down.
    const float part = isGrey ? 1 : Clamp01(own * 6) * Clamp01(alike * 3 + 0.5f);
    for (int i = 0; i < 3; ++i) {
      // The mean brightness gets exactly the goal colour, darker pixels go towards black and
      // brighter ones towards white. With light = 0.5, a tone of 0.25 gives half the goal, and
      // 0.75 lies halfway from it to white.
      const float color = tone.light <= light ? goal[i] * tone.light / light
                                              : Lerp(goal[i], 1.0f, (tone.light - light) / (1 - light));
      pixel[i] = ToByte(Lerp(pixel[i] / 255.0f, color, part));
    }
    pixel[3] = ToByte(pixel[3] / 255.0f * tint.a);
  });
}

}  // namespace seaside
