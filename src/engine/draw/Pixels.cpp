/*
 * Keeps pictures in main memory as premultiplied pixels and turns raw pixels into PNG bytes. Read
 * brings a surface into RGBA order and premultiplies it, so that Half can take plain means without
 * transparent pixels tinting the result. A bitmap's vector gets its memory from TakeClearMemory,
 * whose zeros already are transparent pixels. ToRgb drops alpha, and EncodePng accepts three or
 * four bytes a pixel.
 */
#include "engine/draw/Pixels.h"

#include "engine/draw/PictureComposer.h"
#include "engine/draw/Screen.h"

#include <SDL2/SDL.h>
#include <SDL2/SDL_image.h>

#include <algorithm>
#include <cstdlib>
#include <cstring>
#include <new>
#ifdef __linux__
#include <sys/mman.h>
#endif

namespace seaside {

// The system hands out small pieces of memory, each with an interruption when it is first written. For large
// bitmaps these would cost more than the painting, so they ask for large pieces.
#ifdef __linux__
constexpr size_t kLargePiece = 2 << 20;
#else
constexpr size_t kLargePiece = SIZE_MAX;
#endif

// The size alone decides between mmap and calloc. FreeClearMemory repeats that test, so it must
// get the same byte count. Both sources give zeros, which ClearMemory relies on, as its construct
// without a value writes nothing.
void* TakeClearMemory(size_t bytes) {
#ifdef __linux__
  if (bytes >= kLargePiece) {
    void* memory = ::mmap(nullptr, bytes, PROT_READ | PROT_WRITE, MAP_PRIVATE | MAP_ANONYMOUS, -1, 0);
    if (memory == MAP_FAILED) throw std::bad_alloc();
    ::madvise(memory, bytes, MADV_HUGEPAGE);
    return memory;
  }
#endif
  if (void* memory = std::calloc(bytes, 1)) return memory;
  throw std::bad_alloc();
}

void FreeClearMemory(void* memory, size_t bytes) {
#ifdef __linux__
  if (bytes >= kLargePiece) {
    ::munmap(memory, bytes);
    return;
  }
#endif
  std::free(memory);
}

Rgba Premultiply(Rgba straight) {
  const Rgba alpha = straight >> 24;
  if (alpha == 255) return straight;
  // Adding 127 rounds to the nearest: 100 at alpha 129 gives 13027 / 255 = 51, not 50.
  const auto part = [&](int shift) { return ((straight >> shift & 255) * alpha + 127) / 255 << shift; };
  return part(0) | part(8) | part(16) | alpha << 24;
}

Bitmap Bitmap::Read(const SDL_Surface& surface) {
  Surface converted;
  const SDL_Surface* from = &surface;
  if (surface.format->format != SDL_PIXELFORMAT_RGBA32) {
    converted.reset(SDL_ConvertSurfaceFormat(const_cast<SDL_Surface*>(&surface), SDL_PIXELFORMAT_RGBA32, 0));
    if (!converted) return {};
    from = converted.get();
  }
  Bitmap bitmap(from->w, from->h);
  for (int y = 0; y < from->h; ++y) {
    Rgba* row = &bitmap.pixels[static_cast<size_t>(y) * from->w];
    // Goes row by row, since a surface's pitch may be longer than its pixels.
    std::memcpy(row, static_cast<const uint8_t*>(from->pixels) + static_cast<ptrdiff_t>(y) * from->pitch,
                from->w * 4u);
    std::transform(row, row + from->w, row, Premultiply);
  }
  return bitmap;
}

Bitmap Bitmap::Half() const {
  Bitmap half((width + 1) / 2, (height + 1) / 2);
  for (int y = 0; y < half.height; ++y) {
    // With an odd size the last row or column counts twice: at width 5, x = 2 takes 4 as both left
    // and right.
    const int above = y * 2, below = std::min(above + 1, height - 1);
    for (int x = 0; x < half.width; ++x) {
      const int left = x * 2, right = std::min(left + 1, width - 1);
      const Rgba four[] = {At(left, above), At(right, above), At(left, below), At(right, below)};
      // Each part has 16 bits of room and its sum reaches at most 4 * 255 + 2 = 1022, so none
      // spills into its neighbour.
      Rgba even = 0x00020002, odd = 0x00020002;  // two parts at a time, rounded
      for (const Rgba one : four) {
        even += one & 0x00FF00FF;
        odd += one >> 8 & 0x00FF00FF;
      }
      half.At(x, y) = (even >> 2 & 0x00FF00FF) | (odd >> 2 & 0x00FF00FF) << 8;
    }
  }
  return half;
}

// The place needs `bleed` pixels of room on each side, as At checks no bounds.
void Bitmap::PutWithBleed(const Bitmap& other, int x, int y, int bleed) {
  for (int row = -bleed; row < other.height + bleed; ++row)
    for (int column = -bleed; column < other.width + bleed; ++column)
      At(x + column, y + row) =
          other.At(std::clamp(column, 0, other.width - 1), std::clamp(row, 0, other.height - 1));
}

std::vector<uint8_t> ToRgb(const std::vector<Rgba>& pixels) {
  std::vector<uint8_t> rgb(pixels.size() * 3);
  for (size_t i = 0; i < pixels.size(); ++i) std::memcpy(&rgb[i * 3], &pixels[i], 3);
  return rgb;
}

void WarmClearMemory([[maybe_unused]] void* memory, [[maybe_unused]] size_t bytes) {
#ifdef MADV_POPULATE_WRITE
  if (bytes >= kLargePiece) ::madvise(memory, bytes, MADV_POPULATE_WRITE);
#endif
}

// Four bytes a pixel are RGBA.
std::string EncodePng(int width, int height, const std::vector<uint8_t>& pixels) {
  const size_t count = static_cast<size_t>(width) * height;
  // Ten by ten pixels are RGBA with 400 bytes and RGB with 300.
  const int bytes = pixels.size() < count * 4 ? 3 : 4;
  // The surface borrows `pixels` without reading them, so a buffer that is too short can still be
  // turned away below.
  const Surface surface(SDL_CreateRGBSurfaceWithFormatFrom(
      const_cast<uint8_t*>(pixels.data()), width, height, 8 * bytes, width * bytes,
      bytes == 3 ? SDL_PIXELFORMAT_RGB24 : SDL_PIXELFORMAT_RGBA32));
  if (!surface || pixels.size() < count * 3) return {};
  std::string png(count * 4 + 4096, '\0');
  SDL_RWops* memory = SDL_RWFromMem(png.data(), static_cast<int>(png.size()));
  const bool isSaved = IMG_SavePNG_RW(surface.get(), memory, 0) == 0;
  // The position after writing is the length of the PNG. A failed save gives an empty string.
  png.resize(isSaved ? static_cast<size_t>(SDL_RWtell(memory)) : 0);
  SDL_RWclose(memory);
  return png;
}

}  // namespace seaside
