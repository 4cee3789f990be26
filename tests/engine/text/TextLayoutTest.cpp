/*
 * Lays out short texts and checks where lines break, how wide they get and where carets stand. The
 * wrapping tests write the expected breaks as bars into the text: the bars are taken out, the rest
 * is laid out, and Lines puts bars back from the caret heights for the comparison.
 */
#include "engine/base/Text.h"
#include "engine/text/TextLayout.h"

#include <gtest/gtest.h>

namespace seaside {
namespace {

TextStyle Plain(float size) {
  TextStyle style;
  style.size = size;
  style.lineSpacing = 1;
  return style;
}

// The text with a "|" wherever a new line begins, as its carets tell.
std::string Lines(std::string_view text, float width, const TextStyle& style = Plain(20)) {
  TextLayout layout;
  layout.Set(text, style, width);
  std::u32string lines;
  const std::u32string characters = ToUtf32(text);
  for (size_t i = 0; i < characters.size(); ++i) {
    // y grows upwards, so a caret lower than the one before it means a new line. A "\n" still
    // belongs to the line it ends, so the bar comes after it.
    if (i > 0 && layout.CaretAt(i).y < layout.CaretAt(i - 1).y) lines += U'|';
    lines += characters[i];
  }
  return ToUtf8(lines);
}

TEST(TextLayout, WrapsAsReadersExpect) {
  const struct {
    const char* lines;
    float width;
  } cases[] = {
      {"海湾的日|子很长", 80}, {"海湾的|日，子", 70},   // a comma never starts a line
      {"他说|（好）", 60},                              // a bracket never ends one
      {"我们去……|吧", 100},    {"one two |three", 80},  // the space stays behind
      {"去 the |beach玩", 84}, {"abcde|fghij", 62},     // a word longer than the line
      {"한국어 |단어", 80},    {"一\n|\n|二", 100},    {"👨‍👩‍👧🇨🇳|👍🏽", 40},
      {"从不换行的一段话", 0},
  };
  // At size 20 a width of 80 holds four full-width characters, and a width of 0 sets no limit. A
  // joined emoji is several code points but 20 wide as a whole, so two of them fit into 40.
  for (const auto& [lines, width] : cases) EXPECT_EQ(Lines(ReplaceAll(lines, "|", ""), width), lines);
}

TEST(TextLayout, JapaneseLinesEndBetweenPhrases) {
  // Five characters fit, but a Japanese line may end earlier, at a phrase, while the Chinese one
  // is filled. A word of six is cut into 3 and 3 rather than 5 and 1.
  for (const char* lines :
       {"絶対、|後海に|来てね", "一杯で|人生が", "ありがとう|ございます", "海湾的日子|很长",
        "相手を|2ターン|混乱に", "赤い|ベレー帽", "Zovizに|食べ物を", "標準|ダイビング", "アメリ|カーノ"})
    EXPECT_EQ(Lines(ReplaceAll(lines, "|", ""), 100), lines);
  TextLayout layout;
  const char* longPhrase = "有望なのは|そっちでしょ";
  layout.Set(ReplaceAll(longPhrase, "|", ""), Plain(20), 200);
  EXPECT_EQ(Lines(ReplaceAll(longPhrase, "|", ""), layout.LeastWidth()), longPhrase);
}

TEST(TextLayout, TheLeastWidthMakesLinesEquallyLongAndCutsNoWord) {
  for (const char* lines : {"结局还是|决定回家", "we go to |the beach", "celebration |of it"}) {
    TextLayout layout;
    const std::string text = ReplaceAll(lines, "|", "");
    // Eight characters need 160, so there are two lines, which would be 7 and 1 if filled. The
    // least width that still gives two lines is 80, and it makes them 4 and 4.
    layout.Set(text, Plain(20), 140);
    EXPECT_EQ(Lines(text, layout.LeastWidth()), lines);
  }
}

TEST(TextLayout, FullWidthCharactersAreOneSizeWideAndPreferredSizeHoldsTheText) {
  TextLayout layout, again;
  layout.Set("中　あ한，—😀", Plain(18));
  for (size_t i = 0; i < 7; ++i) EXPECT_FLOAT_EQ(layout.CaretAt(i).x, 18.f * static_cast<float>(i));
  EXPECT_EQ(layout.Size(), Vec2(126, 18));
  for (const float size : {11.f, 17.3f, 24.f}) {
    layout.Set("Fish & chips, 12 只螃蟹", Plain(size));
    // The measured width comes back as the limit; a rounding error there would push the end of the
    // text onto a second line.
    again.Set("Fish & chips, 12 只螃蟹", Plain(size), layout.Size().x);
    EXPECT_EQ(again.LineCount(), 1) << size;
  }
}

TEST(TextLayout, TagsTakeNoRoomAndWhatIsNoneIsShown) {
  const auto width = [](const char* text, bool isRich) {
    TextStyle style = Plain(20);
    style.isRich = isRich;
    TextLayout layout;
    layout.Set(text, style);
    return layout.Size().x;
  };
  EXPECT_EQ(width("<color=red>a<color=#12345678>b</color></color>c", true), width("abc", false));
  EXPECT_GT(width("<b>wide</b>", true), width("wide", false));
  for (const char* shown :
       {"<i>x</i>", "<color=nocolour>x", "<color=#12345>", "1 < 2 </b>", "</color>", "<b"})
    EXPECT_EQ(width(shown, true), width(shown, false)) << shown;
}

TEST(TextLayout, CaretsFollowAlignmentAndClicksFindThem) {
  TextStyle style = Plain(20);
  style.alignX = AlignX::Right;
  style.alignY = AlignY::Middle;
  TextLayout layout;
  layout.Set("海湾\n日", style);
  const Box box{{0, 0}, {100, 100}};
  // Index 4 is behind the last character. Two lines of 20 in the middle of 100 reach from 70 down
  // to 30, so the second spans 30 to 50. Empty text still has a caret one line high, from 40 to
  // 60.
  const Box caret = layout.CaretIn(box, 4);
  EXPECT_EQ(caret.min, Vec2(100, 30));
  EXPECT_EQ(caret.max, Vec2(100, 50));
  for (size_t i = 0; i <= 4; ++i) EXPECT_EQ(layout.IndexAt(box, layout.CaretIn(box, i).Center()), i);
  layout.Set("", style);
  EXPECT_EQ(layout.CaretIn(box, 0).min, Vec2(100, 40));
}

}  // namespace
}  // namespace seaside
