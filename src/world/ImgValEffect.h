#pragma once
#include "engine/scene/Component.h"

#include <string_view>

namespace seaside {

struct Color;
struct Picture;

// A picture with a value that floats up beside whom it concerns.
class ImgValEffect : public Component {
 public:
  void PlayEffect(const Picture* picture, std::string_view left, Color leftColor, std::string_view right,
                  Color rightColor);
};

}  // namespace seaside
