#pragma once
#include "engine/base/Vector.h"

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

namespace seaside {

class Painter;

enum class AlignX : uint8_t { Left, Center, Right };
enum class AlignY : uint8_t { Top, Middle, Bottom };
std::vector<const char*> NamesOf(AlignX);
std::vector<const char*> NamesOf(AlignY);

struct TextStyle {
  float size = 24;  // pixels, also the height of a full-width character
  Color color;
  bool isBold = false;
  AlignX alignX = AlignX::Left;
  AlignY alignY = AlignY::Top;
  float lineSpacing = 1.25f;
  float outline = 0;  // pixels
  Color outlineColor{0, 0, 0, 1};
  bool isRich = true;  // reads <b>, <color=name|#RRGGBB>
  bool wraps = true;
  bool operator==(const TextStyle&) const = default;
};

// A text divided into lines: Chinese, Japanese, Korean, Latin and emoji, wrapped between characters or words.
// The tags <b> and <color=...> can be nested. Unknown tags are shown as text.
class TextLayout {
 public:
  // A width of 0 means no wrapping. Lines of Japanese end between phrases where they can, if `keepsPhrases`.
  // Setting the same again costs nothing.
  void Set(std::string_view text, const TextStyle& style, float width = 0, bool keepsPhrases = true);
  Vec2 Size() const { return _size; }  // the size that the text needs
  int LineCount() const { return static_cast<int>(_lineWidths.size()); }
  // The least width at which the text has no more lines than now. With it all lines are about equally long.
  float LeastWidth() const;
  // The caret's position before the character at `index`: the upper end of its line, relative to the upper
  // left corner of the box, with y pointing up (0 in the first line, then negative).
  Vec2 CaretAt(size_t index) const;
  // The same for a text that is drawn in `box`: the whole caret, as a box without width.
  Box CaretIn(const Box& box, size_t index) const;
  // The character before which a click at this point puts the caret.
  size_t IndexAt(const Box& box, Vec2 point) const;
  // Draws the text in `box`, in the painter's current view, with y pointing up. Only this function needs a
  // Screen.
  void Draw(Painter& painter, const Box& box, const Affine& place, Color tint) const;

 private:
  struct Letter {
    uint32_t shape;
    char32_t first;  // its first character
    bool isBold;
    Color color;
    float x, width;
    int line;
  };
  struct Spot {
    float x;
    int line;
  };
  struct Quad {  // a letter as pixels, from the upper left corner of its line
    int page, line;
    Box uv, box;
    Color color;
    bool hasOutline;  // below it
  };

  void Break(float width);
  enum Cut { kBetweenPhrases, kBetweenWords, kInWord };  // from good to bad
  Cut CutBefore(size_t letter) const;
  float LineHeight() const;
  Vec2 LineCorner(const Box& box, int line) const;  // the upper left one
  void MakeQuads() const;

  std::string _text;
  TextStyle _style;
  float _width = -1;
  uint32_t _widthVersion = 0;
  bool _keepsPhrases = true, _isJapanese = false;
  Vec2 _size;
  std::vector<Letter> _letters;
  std::vector<float> _lineWidths;
  std::vector<uint32_t> _letterOf;  // by character; several draw as one letter
  Spot _end{0, 0};
  mutable std::vector<Quad> _quads;  // made when first drawn
  mutable uint32_t _imageVersion = 0;
};

}  // namespace seaside
