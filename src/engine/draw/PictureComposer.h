#pragma once
#include "engine/base/Json.h"
#include "engine/base/Vector.h"

#include <memory>
#include <string_view>

struct SDL_Surface;

namespace seaside {

struct SurfaceEnd {
  void operator()(SDL_Surface* surface) const;
};
using Surface = std::unique_ptr<SDL_Surface, SurfaceEnd>;

// Draws a catalogue record (layers of shapes and gradients) into pixels. PictureCatalogue prepares the
// records.
class PictureComposer {
 public:
  // Returns RGBA pixels with straight alpha. `density` is their number for each picture pixel. Throws
  // std::runtime_error with the number of the layer.
  static Surface Compose(const Json& record, float density);
};

}  // namespace seaside
