/*
 * Lays out a text and draws it through the object's world transform. Measuring, bounds and drawing
 * all go through Local, which sets the shared _layout from the present text, style and width, and
 * returns the box around the origin. The layout is set anew at each of these uses, so the setters
 * need only store their values.
 */
#include "engine/draw/TextRenderer.h"

#include "engine/draw/Painter.h"
#include "engine/scene/Fields.h"

namespace seaside {

namespace {

REGISTER_COMPONENT(TextRenderer);
constexpr float kTextUnit = Picture::kPixelsPerUnit;

}  // namespace

TextRenderer::TextRenderer() {
  _style.alignX = AlignX::Center;
  _style.alignY = AlignY::Middle;
}

Box TextRenderer::Local() const {
  _layout.Set(_text, _style, _width * kTextUnit);
  // A set width counts in full even if the lines are shorter, so the alignment refers to that
  // width.
  const Vec2 size{_width > 0 ? _width * kTextUnit : _layout.Size().x, _layout.Size().y};
  const float left = _style.alignX == AlignX::Left     ? 0
                     : _style.alignX == AlignX::Center ? -size.x / 2
                                                       : -size.x;
  const float bottom = _style.alignY == AlignY::Bottom   ? 0
                       : _style.alignY == AlignY::Middle ? -size.y / 2
                                                         : -size.y;
  return {{left, bottom}, {left + size.x, bottom + size.y}};
}

// The result is stored as a fixed width, so call this again after changing the text or the style.
// A text 5 units long with a limit of 3 is laid out at 3 units, and then takes the least width of
// that layout; one of 2 units stays unwrapped.
void TextRenderer::WrapEvenly(float units) {
  _width = 0;
  if (Size().x <= units) return;
  _width = units;
  // Called only for its effect on _layout, which LeastWidth reads.
  Local();
  _width = _layout.LeastWidth() / kTextUnit;
}

Vec2 TextRenderer::Size() const { return Local().Size() * (1 / kTextUnit); }

Box TextRenderer::Bounds() const {
  const Box local = Local();
  return BoundsOf(Host().ToWorld() * Affine{1 / kTextUnit, 0, 0, 1 / kTextUnit, 0, 0}, local);
}

void TextRenderer::Draw(Painter& painter, Color light) {
  if (_text.empty()) return;
  // Must come before _layout.Draw, which draws what Local has just laid out.
  const Box local = Local();
  _layout.Draw(painter, local, Host().ToWorld() * Affine{1 / kTextUnit, 0, 0, 1 / kTextUnit, 0, 0},
               Tint() * (_isUnlit ? Color{1, 1, 1, light.a} : light));
}

void TextRenderer::Describe(Fields& fields) {
  Drawable::Describe(fields);
  fields("text", _text);
  fields("fontSize", _style.size);
  fields("color", _style.color);
  fields("bold", _style.isBold);
  fields("alignX", _style.alignX);
  fields("alignY", _style.alignY);
  fields("lineSpacing", _style.lineSpacing);
  fields("outline", _style.outline);
  fields("outlineColor", _style.outlineColor);
  fields("width", _width);
  fields("unlit", _isUnlit);
}

}  // namespace seaside
