/*
 * Turns a text with tags into letters that have a place and a line, and those into textured quads.
 * Set() splits the text into shapes, measures them and calls Break(), which fills the lines;
 * sizes, carets and hits are read from that result. Places are relative to the line's own corner,
 * and LineCorner() adds the box and the alignment when asked, so moving the box needs no new
 * layout. Draw() makes the quads when they are missing or Fonts has a new image version. New
 * widths in Fonts are noticed only by the next Set().
 */
#include "engine/text/TextLayout.h"

#include "engine/base/Numbers.h"
#include "engine/base/Text.h"
#include "engine/draw/Painter.h"
#include "engine/draw/Screen.h"
#include "engine/text/Fonts.h"

#include <algorithm>
#include <array>
#include <optional>

namespace seaside {

std::vector<const char*> NamesOf(AlignX) { return {"Left", "Center", "Right"}; }
std::vector<const char*> NamesOf(AlignY) { return {"Top", "Middle", "Bottom"}; }

namespace {

constexpr float kLayoutBaseLine = 0.88f;  // from the top of a full-width character, in shares of its size

// The bits are 0xRRGGBBAA, so red comes from the highest byte.
Color FromBits(uint32_t rgba) {
  const auto part = [rgba](int shift) { return static_cast<float>(rgba >> shift & 0xFF) / 255; };
  return {part(24), part(16), part(8), part(0)};
}

float Brightness(Color color) { return 0.3f * color.r + 0.6f * color.g + 0.1f * color.b; }

// As bright, or as dark, as it takes to be read on a ground that the other text is readable on.
Color Readable(Color color, bool isOnDark) {
  const float brightness = Brightness(color);
  if (isOnDark && brightness < 0.55f) {
    // Brightness is linear, so this share of white lands on 0.55 exactly. Pure blue has 0.1: 0.45
    // / 0.9 = 0.5 gives (0.5, 0.5, 1), and 0.15 + 0.3 + 0.1 = 0.55.
    const float share = (0.55f - brightness) / (1 - brightness);
    return {Lerp(color.r, 1.f, share), Lerp(color.g, 1.f, share), Lerp(color.b, 1.f, share), color.a};
  }
  // On paper the brightness is capped at 0.5: white is halved, and darker colors keep a share of
  // 1. The 0.01 avoids dividing by zero for black.
  const float share = isOnDark ? 1 : std::min(1.f, 0.5f / std::max(brightness, 0.01f));
  return {color.r * share, color.g * share, color.b * share, color.a};
}

// Those with a name have two shades, one for paper and one for dark ground.
std::optional<Color> ColorNamed(std::u32string_view text, bool isOnDark) {
  struct Shades {
    std::u32string_view name;
    uint32_t onPaper, onDark;
  };
  static constexpr Shades kNames[] = {
      {U"red", 0xC93C31FF, 0xFF8F7DFF},    {U"yellow", 0x9A6200FF, 0xFFDD6BFF},
      {U"green", 0x34793AFF, 0x97DB7EFF},  {U"blue", 0x2A6EAAFF, 0x84C8FFFF},
      {U"orange", 0xB4560BFF, 0xFFB266FF}, {U"white", 0xFFFFFFFF, 0xFFFFFFFF},
      {U"black", 0x000000FF, 0x000000FF},  {U"gray", 0x766B63FF, 0xB8B0A8FF},
      {U"grey", 0x766B63FF, 0xB8B0A8FF},   {U"purple", 0x8E4FA8FF, 0xD6A6F0FF},
      {U"pink", 0xC2486BFF, 0xFFC0CBFF},   {U"brown", 0x9A5A32FF, 0xD9A57CFF},
      {U"cyan", 0x1A7A8CFF, 0x7FE3F2FF},   {U"magenta", 0xC23FA8FF, 0xF59CE6FF},
      {U"lime", 0x4B8118FF, 0xB9F26AFF}};
  // A lone quote is both front and back, hence the check of the size.
  if (text.size() > 1 && text.front() == '"' && text.back() == '"') text = text.substr(1, text.size() - 2);
  for (const Shades& shades : kNames)
    if (text == shades.name) return FromBits(isOnDark ? shades.onDark : shades.onPaper);
  if (text.empty() || text[0] != '#' || (text.size() != 7 && text.size() != 9)) return {};
  uint32_t bits = 0;
  for (const char32_t c : text.substr(1)) {
    // Setting the bit 0x20 turns A-F into a-f and maps nothing else there.
    const int digit = c >= '0' && c <= '9'                     ? static_cast<int>(c - '0')
                      : (c | 0x20) >= 'a' && (c | 0x20) <= 'f' ? static_cast<int>((c | 0x20) - 'a') + 10
                                                               : -1;
    if (digit < 0) return {};
    bits = bits << 4 | static_cast<uint32_t>(digit);
  }
  // Six digits get an opaque alpha: #FF0000 becomes 0xFF0000FF. Only these free colors are
  // adjusted, since the named ones have a shade for each ground.
  return Readable(FromBits(text.size() == 7 ? bits << 8 | 0xFF : bits), isOnDark);
}

// What <b> and <color> say at the place reached so far.
class Tags {
 public:
  explicit Tags(const TextStyle& style) : _style(style) {}

  // Reads the tag at the start of `text`; its length, or 0 when it is none.
  size_t Read(std::u32string_view text) {
    constexpr size_t kLongest = 32;  // "<" may also be meant as such, and often
    const size_t end = text.substr(0, kLongest).find(U'>');
    if (end == text.npos) return 0;
    const std::u32string_view tag = text.substr(1, end - 1);
    // A closing tag without an open one matches no branch that consumes it, so it returns 0 and is
    // shown as text. Bold is counted and colors are stacked, so closing an inner tag brings back
    // the outer state.
    if (tag == U"b") {
      ++_bold;
    } else if (tag == U"/b" && _bold > 0) {
      --_bold;
    } else if (tag == U"/color" && !_colors.empty()) {
      _colors.pop_back();
    } else if (tag.starts_with(U"color=")) {
      // The ground itself isn't known here: a bright base color is taken as a sign that it is
      // dark.
      std::optional<Color> color = ColorNamed(tag.substr(6), Brightness(_style.color) > 0.6f);
      if (!color) return 0;
      color->a *= _style.color.a;
      _colors.push_back(*color);
    } else {
      return 0;
    }
    return end + 1;
  }
  bool IsBold() const { return _style.isBold || _bold > 0; }
  Color GetColor() const { return _colors.empty() ? _style.color : _colors.back(); }

 private:
  const TextStyle& _style;
  int _bold = 0;
  std::vector<Color> _colors;
};

bool IsRegional(char32_t c) { return c >= 0x1F1E6 && c <= 0x1F1FF; }

// How many characters from the start draw as one.
size_t ShapeLength(std::u32string_view text) {
  // Two regional indicators make a flag. Taking them in pairs from the start splits four in a row
  // into two flags.
  if (text.size() > 1 && IsRegional(text[0]) && IsRegional(text[1])) return 2;
  size_t length = 1;
  while (length < text.size()) {
    const char32_t c = text[length];
    // Accents, variation selectors, the voicing marks of kana, skin tones and tag characters
    // belong to what precedes them.
    const bool joins = (c >= 0x300 && c < 0x370) || (c >= 0x20D0 && c < 0x2100) ||
                       (c >= 0xFE00 && c < 0xFE10) || c == 0x3099 || c == 0x309A ||
                       (c >= 0x1F3FB && c <= 0x1F3FF) || (c >= 0xE0020 && c < 0xE0080);
    if (joins) {
      ++length;
    } else if (c == 0x200D && text[0] >= 0x2190 && length + 1 < text.size()) {
      // A zero width joiner takes the next character along: three emoji with two joiners grow from
      // 1 to 3 to 5. A joiner at the very end has nothing to join and is left for the next shape.
      length += 2;
    } else {
      break;
    }
  }
  return text[0] < 0x20 ? 1 : length;
}

bool IsOneOf(char32_t c, std::u32string_view list) { return list.find(c) != list.npos; }
bool IsLetter(char32_t c) { return (c | 0x20) >= 'a' && (c | 0x20) <= 'z'; }
// Written without spaces between words: a line may end after any of them.
bool IsCjk(char32_t c) { return c >= 0x2E80 && (c < 0xAC00 || c >= 0xF900) && c != 0xFEFF; }
bool IsHiragana(char32_t c) { return c >= 0x3041 && c < 0x30A0; }
// The middle dot lies in this block but separates words, so CutBefore() must not see it as part of
// one.
bool IsKatakana(char32_t c) { return c >= 0x30A1 && c < 0x3100 && c != U'・'; }
bool IsDigit(char32_t c) { return c >= '0' && c <= '9'; }
bool IsKanji(char32_t c) { return (c >= 0x3400 && c < 0xA000) || c == U'々'; }

// Whether a line may end between two neighbours.
bool MayBreak(char32_t before, char32_t after) {
  static constexpr std::u32string_view kNeverFirst =
      U",.;:!?)]}%>"
      U"’”…—·・、。，．；：！？）］｝〉》」』】〕〗〙〛％‰℃¢°～〜々ゝゞヽヾーぁぃぅぇぉっゃゅょゎァィゥェォッ"
      U"ャ"
      U"ュョヮヵヶ";
  static constexpr std::u32string_view kNeverLast = U"([{<‘“（［｛〈《「『【〔〖〘〚$£¥￥＄#＃";
  // In a run of spaces only the place after the last one counts, so the spaces stay on the upper
  // line. A dash after a space isn't moved to the next line either.
  if (before == ' ' || before == '\t') return after != ' ' && after != '\t' && after != '-';
  if (after == ' ' || IsOneOf(after, kNeverFirst) || IsOneOf(before, kNeverLast)) return false;
  // "well-known" may end a line after its hyphen, but "-5" stays whole.
  if (before == '-') return IsLetter(after);
  // One CJK neighbour is enough. IsCjk() leaves out the Korean syllables from 0xAC00, so Korean
  // breaks at its spaces like Latin.
  return IsCjk(before) || IsCjk(after);
}

}  // namespace

void TextLayout::Set(std::string_view text, const TextStyle& style, float width, bool keepsPhrases) {
  // _width starts at -1, so a first call with a width of 0 gets past this even for an empty text,
  // which needs its one empty line.
  if (_width == width && _text == text && _style == style && _keepsPhrases == keepsPhrases &&
      _widthVersion == Fonts::WidthVersion())
    return;
  _text = text;
  _style = style;
  _width = width;
  _keepsPhrases = keepsPhrases;
  _widthVersion = Fonts::WidthVersion();
  // Makes the next Draw() build new quads, which relies on Fonts not reporting 0 as its image
  // version.
  _imageVersion = 0;
  _letters.clear();
  _letterOf.clear();

  const std::u32string characters = ToUtf32(text);
  const std::u32string_view all = characters;
  Tags tags(style);
  for (size_t at = 0; at < all.size();) {
    if (style.isRich && all[at] == '<') {
      if (const size_t length = tags.Read(all.substr(at)); length > 0) {
        at += length;
        continue;
      }
    }
    const size_t length = ShapeLength(all.substr(at));
    const Fonts::Shape shape = Fonts::ShapeOf(all.substr(at, length));
    const float share = all[at] == '\t' ? 4 * Fonts::Width(' ', false) : Fonts::Width(shape, tags.IsBold());
    // One entry for each character outside the tags that were read. Caret indices therefore count
    // code points, not bytes, and skip tags: in "<b>e</b>x" the x has index 1.
    _letterOf.insert(_letterOf.end(), length, static_cast<uint32_t>(_letters.size()));
    _letters.push_back({shape, all[at], tags.IsBold(), tags.GetColor(), 0, share * style.size, 0});
    at += length;
  }
  _isJapanese = std::ranges::any_of(all, [](char32_t c) { return IsHiragana(c) || IsKatakana(c); });
  // With an infinite width only newlines end a line.
  Break(style.wraps && width > 0 ? width : INFINITY);
}

// A Japanese phrase mostly begins with kanji, katakana or a number, and ends with the hiragana behind them.
TextLayout::Cut TextLayout::CutBefore(size_t letter) const {
  // Needs a letter before this one, and a place that MayBreak() has already allowed. Without
  // phrases all cuts rank the same, so the last one on the line wins.
  if (!_keepsPhrases || !_isJapanese) return kBetweenPhrases;
  const char32_t before = _letters[letter - 1].first, after = _letters[letter].first;
  if (IsHiragana(after))
    return before == U'を' || IsOneOf(before, U" 　、。！？・…") ? kBetweenPhrases : kInWord;
  if (!IsKatakana(after) && !IsKanji(after)) return kBetweenPhrases;
  // 東京タワー may be cut before タ, but only if the line has no end of a phrase.
  if (IsKanji(before) && IsKatakana(after)) return kBetweenWords;
  if (IsKatakana(before) && IsKanji(after))  // one kanji is a suffix, two are a word
    return letter + 1 < _letters.size() && IsKanji(_letters[letter + 1].first) ? kBetweenPhrases : kInWord;
  // お and ご are polite prefixes, and 物 ends words such as 食べ物.
  const bool isInWord = IsKatakana(before) || IsKanji(before) || IsDigit(before) || before == U'お' ||
                        before == U'ご' || after == U'物';
  // What remains is mostly kanji or katakana behind hiragana: in 私は学生 a phrase begins at 学.
  return isInWord ? kInWord : kBetweenPhrases;
}

// Fills each line greedily and, on overflow, goes back to the best cut on it. It only writes
// places, lines and sizes, so it can run again with another width, as LeastWidth() does.
void TextLayout::Break(float width) {
  constexpr float kSlack = 0.01f;  // a width read from Size() must hold the same text again
  _lineWidths.clear();
  _size = {};
  float x = 0;
  size_t lineStart = 0;
  std::array<size_t, 3> lastOf{};  // the last place on the line for each kind of cut
  // Only a wrapped line drops its trailing spaces, which would otherwise shift centered and
  // right-aligned text. A line that ends at a newline or with the text counts them.
  const auto endLine = [&](size_t end, bool isWrapped) {
    float right = end > lineStart ? _letters[end - 1].x + _letters[end - 1].width : 0;
    while (isWrapped && end > lineStart && _letters[end - 1].first == ' ') right = _letters[--end].x;
    _lineWidths.push_back(right);
    _size.x = std::max(_size.x, right);
    x = 0;
  };
  for (size_t i = 0; i < _letters.size(); ++i) {
    Letter& letter = _letters[i];
    if (i > lineStart && MayBreak(_letters[i - 1].first, letter.first)) {
      const Cut cut = CutBefore(i);
      // A cut within a word that leaves only the last one or two letters for the next line is
      // taken only if this line has no other such cut.
      const bool leavesOneLetter = cut == kInWord && i + 2 >= _letters.size();
      if (!leavesOneLetter || lastOf[cut] <= lineStart) lastOf[cut] = i;
    }
    // Spaces and newlines may hang over the edge. Each line takes at least one letter, however
    // narrow the width, or the loop would never advance.
    if (x + letter.width > width + kSlack && i > lineStart && letter.first != ' ' && letter.first != '\n') {
      // The kind of cut counts before its position. With room for five letters, 私は東京タワー overflows
      // at ワ, and the phrase cut before 東 beats the later one before タ. Entries up to lineStart
      // stem from earlier lines and are ignored.
      const auto best = std::ranges::find_if(lastOf, [lineStart](size_t at) { return at > lineStart; });
      const size_t next = best == lastOf.end() ? i : *best;  // a word longer than the line is cut
      endLine(next, true);
      lineStart = next;
      // Letters behind the cut already have places on the old line; going back gives them new
      // ones.
      i = next - 1;
      continue;
    }
    letter.x = x;
    letter.line = static_cast<int>(_lineWidths.size());
    x += letter.width;
    if (letter.first == '\n') {
      endLine(i, false);
      lineStart = i + 1;
    }
  }
  // Must come before endLine(), which resets x and adds a line. That call also gives an empty text
  // one line, and "a\n" two.
  _end = {x, static_cast<int>(_lineWidths.size())};
  endLine(_letters.size(), false);
  _size.y = LineHeight() * static_cast<float>(_lineWidths.size());
}

float TextLayout::LeastWidth() const {
  const auto longest = [this](bool phrase) {
    float most = 0, word = 0;
    for (size_t i = 0; i < _letters.size(); ++i) {
      if (i > 0 && MayBreak(_letters[i - 1].first, _letters[i].first) &&
          !(phrase && CutBefore(i) != kBetweenPhrases))
        word = 0;
      if (_letters[i].first != ' ') word += _letters[i].width;
      most = std::max(most, word);
    }
    return most;
  };
  float least = longest(/*phrase=*/true);  // none may be cut, but those that are already
  // A phrase wider than the text was already cut, so the search may start from the smaller pieces.
  if (least > _size.x) least = longest(/*phrase=*/false);
  TextLayout trial = *this;
  float enough = _size.x;
  // Halves the range until it is at most a pixel wide, with `enough` as the end known to keep the
  // line count. A range of 300 takes nine rounds. The trial is a copy, so this layout keeps its
  // lines.
  while (enough - least > 1) {
    const float middle = (least + enough) / 2;
    trial.Break(middle);
    (trial.LineCount() > LineCount() ? least : enough) = middle;
  }
  return enough;
}

// Whole pixels, so that all lines of a text are equally sharp.
float TextLayout::LineHeight() const { return std::round(_style.size * _style.lineSpacing); }

// The free width is that of this line, the free height that of the whole text. A line of 151
// centered in 200 leaves 49, and 24.5 rounds to 25. If the text is larger than the box, the free
// space is negative and centered text sticks out on both sides.
Vec2 TextLayout::LineCorner(const Box& box, int line) const {
  const Vec2 free = box.Size() - Vec2{_lineWidths[static_cast<size_t>(line)], _size.y};
  const float left = _style.alignX == AlignX::Left     ? 0
                     : _style.alignX == AlignX::Center ? free.x / 2
                                                       : free.x;
  const float above = _style.alignY == AlignY::Top      ? 0
                      : _style.alignY == AlignY::Middle ? free.y / 2
                                                        : free.y;
  return {box.min.x + std::round(left),
          box.max.y - std::round(above) - LineHeight() * static_cast<float>(line)};
}

Box TextLayout::CaretIn(const Box& box, size_t index) const {
  if (_lineWidths.empty()) return {box.min, box.min};
  Spot spot = _end;
  // An index inside a shape gives the caret before the whole shape; one past the end gives the end
  // of the text.
  if (index < _letterOf.size()) {
    const Letter& letter = _letters[_letterOf[index]];
    spot = {letter.x, letter.line};
  }
  const Vec2 corner = LineCorner(box, spot.line);
  return {{corner.x + spot.x, corner.y - LineHeight()}, {corner.x + spot.x, corner.y}};
}

Vec2 TextLayout::CaretAt(size_t index) const {
  // The box is exactly as high as the text, so the vertical alignment has no effect here.
  return CaretIn({{0, -_size.y}, {_width > 0 ? _width : _size.x, 0}}, index).max;
}

size_t TextLayout::IndexAt(const Box& box, Vec2 point) const {
  size_t nearest = 0;
  Vec2 least{INFINITY, INFINITY};  // first the line, then the place in it
  for (size_t i = 0; i <= _letterOf.size(); ++i) {
    // These indices share the caret of the shape's first character, which has been tried already.
    if (i > 0 && i < _letterOf.size() && _letterOf[i] == _letterOf[i - 1]) continue;
    const Box caret = CaretIn(box, i);
    const Vec2 away{std::abs(caret.min.x - point.x), std::abs(caret.Center().y - point.y)};
    // Carets on one line have exactly the same y, so comparing for equality works. A point above
    // or below the text finds the nearest line.
    if (away.y < least.y || (away.y == least.y && away.x < least.x)) {
      least = away;
      nearest = i;
    }
  }
  return nearest;
}

void TextLayout::MakeQuads() const {
  _quads.clear();
  // Centers the letter's height in the line: size 24 with a spacing of 1.25 makes a line of 30,
  // and the base line lies 3 + 21.12 = 24.12 below its top.
  const float size = _style.size, baseLine = (LineHeight() - size) / 2 + size * kLayoutBaseLine;
  for (const bool isOutline : {true, false}) {  // all outlines lie below all letters
    if (isOutline && _style.outline <= 0) continue;
    for (const Letter& letter : _letters) {
      const Fonts::Image image =
          Fonts::ImageOf(letter.shape, letter.isBold, size, isOutline ? _style.outline : 0);
      if (image.page < 0) continue;
      const Vec2 pen{letter.x, -baseLine};
      Color color = isOutline ? _style.outlineColor : letter.color;
      if (isOutline) color.a *= letter.color.a;
      // Images with their own colors, such as emoji, must not be dyed; they take only the alpha.
      if (image.isColored) color = {1, 1, 1, letter.color.a};
      _quads.push_back({image.page,
                        letter.line,
                        image.uv,
                        {pen + image.box.min * size, pen + image.box.max * size},
                        color,
                        _style.outline > 0 && !isOutline});
    }
  }
}

void TextLayout::Draw(Painter& painter, const Box& box, const Affine& place, Color tint) const {
  if (_letters.empty() || _style.size <= 0 || !Screen::IsRunning()) return;
  if (const uint32_t version = Fonts::ImageVersion(); _imageVersion != version) {
    // Stored before the quads are made: if making them changes the version, the next Draw() makes
    // them again.
    _imageVersion = version;
    MakeQuads();
  }
  // Shared by all layouts to reuse the memory, so two threads must not draw at once. Each call
  // leaves them empty.
  static std::vector<Vertex> vertices;
  static std::vector<uint16_t> indices;
  constexpr size_t kMostVertices = 0x10000;
  int page = -1, line = -1;
  Vec2 corner;
  const auto flush = [&] {
    if (!vertices.empty()) painter.PageTriangles(page, vertices, indices);
    vertices.clear();
    indices.clear();
  };
  for (const Quad& quad : _quads) {
    // Must run before `page` changes, because flush() draws what was collected for the old page.
    // Indices have 16 bits, so a batch holds at most 65536 / 4 = 16384 letters.
    if (quad.page != page || vertices.size() + 4 > kMostVertices) flush();
    page = quad.page;
    if (quad.line != line) corner = LineCorner(box, line = quad.line);
    const Box at{quad.box.min + corner, quad.box.max + corner};
    // Over an outline, a tint alpha of 0.5 becomes 0.5 * 1.5 = 0.75, while 0 and 1 stay as they
    // are.
    Color color = quad.color * tint;
    // A faded letter must still hide the outline below it, or nobody can read it.
    if (quad.hasOutline) color.a *= 2 - std::min(tint.a, 1.0f);
    const auto first = static_cast<uint16_t>(vertices.size());
    // Box y points up and uv y down, so the lower corners take uv.max.y.
    vertices.push_back({place.Apply(at.min), {quad.uv.min.x, quad.uv.max.y}, color});
    vertices.push_back({place.Apply({at.max.x, at.min.y}), quad.uv.max, color});
    vertices.push_back({place.Apply(at.max), {quad.uv.max.x, quad.uv.min.y}, color});
    vertices.push_back({place.Apply({at.min.x, at.max.y}), quad.uv.min, color});
    for (const int corner : {0, 1, 2, 0, 2, 3}) indices.push_back(static_cast<uint16_t>(first + corner));
  }
  flush();
}

}  // namespace seaside
