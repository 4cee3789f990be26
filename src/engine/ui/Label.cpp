#include "engine/ui/Label.h"

#include "engine/scene/Fields.h"
#include "engine/text/Fonts.h"

#include <algorithm>
#include <cctype>
#include <cmath>

namespace seaside {

namespace {
REGISTER_COMPONENT(Label);
constexpr float kSmallest = 12;  // smaller texts can't be read

// The width of the longest number or word in Latin letters, at size 1.
float WidestWord(std::string_view text, bool isBold) {
  float widest = 0, word = 0;
  bool isInTag = false;
  for (const unsigned char c : text) {
    if (c == '<' || c == '>') isInTag = c == '<';
    const bool isInWord = !isInTag && (std::isalnum(c) || (word > 0 && c != '-' && std::ispunct(c)));
    word = isInWord ? word + Fonts::Width(c, isBold) : 0;
    widest = std::max(widest, word);
  }
  return widest;
}

// Sets the text in lines as wide as the room; false when it needs more.
bool SetIn(TextLayout& layout, std::string_view text, const TextStyle& style, Vec2 room, bool keepsPhrases) {
  layout.Set(text, style, style.wraps ? room.x : 0, keepsPhrases);
  const Vec2 size = layout.Size();
  return size.x <= room.x + 0.5f && (layout.LineCount() < 2 || size.y <= room.y + 0.5f);
}

// Sets the text as large as the room allows; false when it doesn't fit at all.
bool Shrink(TextLayout& layout, std::string_view text, TextStyle style, Vec2 room) {
  while (true) {
    // Rather cuts phrases than makes the text smaller.
    const bool keepsPhrases = SetIn(layout, text, style, room, true);
    const bool isFitting = keepsPhrases || SetIn(layout, text, style, room, false);
    if (isFitting || style.size <= kSmallest) {
      // Centred lines are about equally long, so that no syllable stands alone below them.
      if (style.wraps && style.alignX == AlignX::Center && layout.LineCount() > 1)
        layout.Set(text, style, layout.LeastWidth(), keepsPhrases);
      return isFitting;
    }
    style.size = std::max(
        kSmallest, std::min(style.size - 1,
                            std::floor(style.wraps ? style.size : style.size * room.x / layout.Size().x)));
  }
}

}  // namespace

void Label::Describe(Fields& fields) {
  Widget::Describe(fields);
  fields("text", _text);
  fields("size", _style.size);
  fields("color", _style.color);
  fields("isBold", _style.isBold);
  fields("alignX", _style.alignX);
  fields("alignY", _style.alignY);
  fields("lineSpacing", _style.lineSpacing);
  fields("outline", _style.outline);
  fields("outlineColor", _style.outlineColor);
  fields("isRich", _style.isRich);
  fields("wraps", _style.wraps);
  fields("shrinks", _shrinks);
  fields("maxWidth", _maxWidth);
  Rect::NoteChange();
}

Vec2 Label::PreferredSize() const {
  if (_text.empty()) return {};
  const float width = GetRect().Size().x;
  if (_measuredFor.text == _text && _measuredFor.style == _style &&
      _measuredFor.room == Vec2{width, _maxWidth})
    return _measured;
  _measuredFor = {_text, _style, {width, _maxWidth}};
  TextLayout layout;
  layout.Set(_text, _style);
  float needed = layout.Size().x;
  if (_maxWidth > 0 && needed > _maxWidth) {
    layout.Set(_text, _style, _maxWidth);
    needed = _style.wraps && _style.alignX == AlignX::Center ? layout.LeastWidth() : _maxWidth;
  }
  layout.Set(_text, _style, width);
  _measured = {std::ceil(needed), std::ceil(layout.Size().y)};
  return _measured;
}

void Label::Fit(TextLayout& layout, Vec2 room) const {
  if (!_shrinks) return layout.Set(_text, _style, _style.wraps ? room.x : 0);
  TextStyle style = _style;
  const float word = WidestWord(_text, style.isBold);
  if (word * style.size > room.x + 0.5f)  // makes the text smaller instead of cutting the word
    style.size = std::min(style.size, std::max(kSmallest, std::floor(room.x / word)));
  if (Shrink(layout, _text, style, room) || style.wraps || word * kSmallest > room.x) return;
  style.wraps = true;  // too long for one line, even at the smallest size
  Shrink(layout, _text, style, room);
}

void Label::Draw(Painter& painter, const Box& box, const Affine& place, Color tint) {
  if (_text.empty()) return;
  const Vec2 room = box.Size();
  if (_shownFor.room != room || _shownFor.text != _text || !(_shownFor.style == _style)) {
    _shownFor = {_text, _style, room};
    Fit(_shown, room);
  }
  _shown.Draw(painter, box, place, tint);
}

}  // namespace seaside
