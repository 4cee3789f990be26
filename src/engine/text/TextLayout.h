#pragma once
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Vector.h"

namespace seaside {

class Painter;

enum class AlignX : uint8_t { Left, Center, Right };
enum class AlignY : uint8_t { Top, Middle, Bottom };
std::vector<const char*> NamesOf(AlignX);
std::vector<const char*> NamesOf(AlignY);

struct TextStyle {
  float size = 24;           // pixels, also the height of a full-width character
  Color color;
  bool isBold = false;
  AlignX alignX = AlignX::Left;
  AlignY alignY = AlignY::Top;
  float lineSpacing = 1.25f;
  float outline = 0;         // pixels
  Color outlineColor{0, 0, 0, 1};
  bool isRich = true;        // reads <b>, <color=name|#RRGGBB>
  bool wraps = true;
  bool operator==(const TextStyle&) const = default;
};

// A text set in lines: Chinese, Japanese, Korean and Latin, wrapped by character or word.
class TextLayout {
 public:
  // A width of 0 never wraps. The same text, style and width again costs nothing.
  void Set(std::string_view text, const TextStyle& style, float width = 0);
  Vec2 Size() const { return _size; }  // what it needs
  int LineCount() const { return _lines; }
  // Where the caret stands before the character at `index`, from the upper left corner of the box.
  Vec2 CaretAt(size_t index) const;
  // Inside `box`, in the painter's current view; y up.
  void Draw(Painter& painter, const Box& box, const Affine& place, Color tint) const;

 private:
  struct Glyph {
    int page;
    Box uv, box;
    Color color;
  };
  std::string _text;
  TextStyle _style;
  float _width = -1;
  Vec2 _size;
  int _lines = 0;
  std::vector<Glyph> _glyphs;
  std::vector<Vec2> _carets;
};

}  // namespace seaside
