#pragma once
#include "engine/base/Vector.h"
#include "engine/scene/Component.h"

#include <string_view>

namespace seaside {

struct Picture;

// A picture with a value that floats up beside whom it concerns.
class ImgValEffect : public Component {
 public:
  void PlayEffect(const Picture*, std::string_view, Color, std::string_view, Color) {}
};

}  // namespace seaside
