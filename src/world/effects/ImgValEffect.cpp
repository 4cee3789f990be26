/*
 * Puts a picture and two coloured texts on the object, then starts the timer inherited from
 * TimingEffect, which gives the object back when the time is up.
 */
#include "world/effects/ImgValEffect.h"

#include "engine/draw/SpriteRenderer.h"
#include "engine/draw/TextRenderer.h"
#include "engine/scene/Fields.h"

namespace seaside {

namespace {

REGISTER_COMPONENT(ImgValEffect);

void Show(TextRenderer& word, const std::string& text, Color color) {
  TextStyle style = word.Style();
  style.color = color;
  word.SetStyle(style);
  word.SetText(text);
}

}  // namespace

void ImgValEffect::PlayEffect(const Picture* picture, const std::string& left, Color leftColor,
                              const std::string& right, Color rightColor) {
  Show(*word_left, left, leftColor);
  Show(*word_right, right, rightColor);
  _sprite_render->SetSprite(picture);
  // The base name is needed, because the PlayEffect of this class hides the one without arguments.
  TimingEffect::PlayEffect();
}

void ImgValEffect::Describe(Fields& fields) {
  TimingEffect::Describe(fields);
  FIELDS(word_left, word_right, _sprite_render);
}

}  // namespace seaside
