#pragma once
#include "engine/draw/Drawable.h"
#include "engine/text/TextLayout.h"

#include <string>

namespace seaside {

// A text in the world, sorted with the sprites. 100 text pixels are one unit. The origin is the edge or the
// middle to which the text is aligned.
class TextRenderer : public Drawable {
 public:
  TextRenderer();
  const std::string& Text() const { return _text; }
  void SetText(std::string text) { _text = std::move(text); }
  const TextStyle& Style() const { return _style; }
  void SetStyle(const TextStyle& style) { _style = style; }
  void SetWidth(float units) { _width = units; }
  void WrapEvenly(float units);  // lines that would be longer are wrapped into equally long ones
  Vec2 Size() const;             // in units

  Box Bounds() const override;
  void Draw(Painter& painter, Color light) override;
  void Describe(Fields& fields) override;

 private:
  Box Local() const;  // in text pixels

  std::string _text;
  TextStyle _style;
  float _width = 0;  // in units; longer lines are wrapped, unless it is 0
  bool _isUnlit = false;
  mutable TextLayout _layout;
};

}  // namespace seaside
