#pragma once
#include "engine/draw/Device.h"

#include <cstdint>
#include <vector>

struct SDL_Surface;

namespace seaside {

Rgba Premultiply(Rgba straight);

// Allocates transparent pixels. Memory that is never written to takes no space.
void* TakeClearMemory(size_t bytes);
void FreeClearMemory(void* memory, size_t bytes);
// Prepares the memory on any thread, so that later writing is faster.
void WarmClearMemory(void* memory, size_t bytes);
template <class T>
struct ClearMemory {
  using value_type = T;
  ClearMemory() = default;
  template <class Other>
  ClearMemory(const ClearMemory<Other>&) {}
  T* allocate(size_t count) { return static_cast<T*>(TakeClearMemory(count * sizeof(T))); }
  void deallocate(T* memory, size_t count) { FreeClearMemory(memory, count * sizeof(T)); }
  void construct(T*) {}
  void construct(T* at, T value) { *at = value; }
  bool operator==(const ClearMemory&) const { return true; }
};

// Premultiplied pixels in memory.
struct Bitmap {
  int width = 0, height = 0;
  std::vector<Rgba, ClearMemory<Rgba>> pixels;

  Bitmap() = default;
  Bitmap(int width, int height) : width(width), height(height), pixels(static_cast<size_t>(width) * height) {}
  static Bitmap Read(const SDL_Surface& surface);  // accepts every format with straight alpha

  Rgba& At(int x, int y) { return pixels[static_cast<size_t>(y) * width + x]; }
  Rgba At(int x, int y) const { return pixels[static_cast<size_t>(y) * width + x]; }
  // Returns the picture in half the size. Each pixel is the mean of four.
  Bitmap Half() const;
  // Copies `other` to this position and repeats its edge pixels around it.
  void PutWithBleed(const Bitmap& other, int x, int y, int bleed);
};

std::vector<uint8_t> ToRgb(const std::vector<Rgba>& pixels);

}  // namespace seaside
