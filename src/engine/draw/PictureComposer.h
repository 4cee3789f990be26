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

// Turns a catalogue record (layers of shapes, gradients and emoji) into pixels. Records come from
// PictureCatalogue, which has filled in colour names and other pictures.
class PictureComposer {
 public:
  // RGBA, straight alpha. `density`: pixels for each picture pixel. Throws std::runtime_error naming the
  // layer.
  static Surface Compose(const Json& record, float density);
};

}  // namespace seaside
