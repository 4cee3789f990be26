#pragma once
#include "engine/text/TextLayout.h"
#include "engine/ui/Widget.h"

#include <string>

namespace seaside {

// A text in its rectangle. If it is too long, it is wrapped, if allowed, and then drawn smaller. Nothing is
// cut off.
class Label : public Widget {
 public:
  Label() { SetTakesPointer(false); }

  const std::string& Text() const { return _text; }
  void SetText(std::string text) { Set(_text, std::move(text)); }
  const TextStyle& Style() const { return _style; }
  void SetStyle(const TextStyle& style) { Set(_style, style); }
  void SetColor(Color color) { _style.color = color; }
  void SetFontSize(float size) { Set(_style.size, size); }

  // The width of the text without wrapping (if it is longer than maxWidth, that of its lines there), and the
  // height at the present width.
  Vec2 PreferredSize() const override;
  bool IsText() const override { return true; }
  void Draw(Painter& painter, const Box& box, const Affine& place, Color tint) override;
  void Describe(Fields& fields) override;
  void OnEnable() override { Rect::NoteChange(); }
  void OnDisable() override { Rect::NoteChange(); }

 private:
  template <class T>
  static void Set(T& value, T to) {
    if (value == to) return;
    value = std::move(to);
    Rect::NoteChange();
  }
  // The conditions for which the text was arranged. It is arranged again only if they change.
  struct Setting {
    std::string text;
    TextStyle style;
    Vec2 room{-1, -1};
    bool operator==(const Setting&) const = default;
  };
  void Fit(TextLayout& layout, Vec2 room) const;

  std::string _text;
  TextStyle _style{.color = kInk, .alignX = AlignX::Center, .alignY = AlignY::Middle};
  float _maxWidth = 0;
  bool _shrinks = true;
  Setting _shownFor;
  TextLayout _shown;
  mutable Setting _measuredFor;
  mutable Vec2 _measured;
};

}  // namespace seaside
