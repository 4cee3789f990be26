#pragma once
#include "world/effects/TimingEffect.h"

#include <string>

namespace seaside {

class SpriteRenderer;
class TextRenderer;
struct Color;
struct Picture;

// A picture and a number that float up beside a character, such as a gain of money.
class ImgValEffect : public TimingEffect {
 public:
  void PlayEffect(const Picture* picture, const std::string& left, Color leftColor, const std::string& right,
                  Color rightColor);

  void Describe(Fields& fields) override;

 private:
  Ref<TextRenderer> word_left, word_right;
  Ref<SpriteRenderer> _sprite_render;
};

}  // namespace seaside
