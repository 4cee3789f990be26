/*
 * Checks the conversion between encodings, the reading and writing of numbers, letter case, kinds
 * of characters and dates. Nearly all of it runs through tables of input and expected output,
 * whose odd entries mark the borders where the behaviour changes.
 */
#include "engine/base/Characters.h"
#include "engine/base/Dates.h"
#include "engine/base/Text.h"

#include <gtest/gtest.h>

namespace seaside {
namespace {

TEST(Text, BrokenSequencesBecomeOneSign) {
  // A start byte takes the continuation bytes that belong to it along, so E0 80 AF gives one sign.
  // C0 can't start anything, so C0 and AF give one each.
  const struct {
    std::string_view bytes;
    std::u32string_view characters;
  } cases[] = {
      {"a\u00E9鱼🐟", U"a\u00E9鱼🐟"},   {"\xE9\xB1", U"\uFFFD"},      // cut off
      {"\xE9\xB1x", U"\uFFFDx"},                                     // what follows is kept
      {"\x80z\xFF", U"\uFFFDz\uFFFD"},                               // never a start
      {"\xC0\xAF", U"\uFFFD\uFFFD"},                                 // a slash in disguise
      {"\xE0\x80\xAF", U"\uFFFD"},     {"\xED\xA0\x80", U"\uFFFD"},  // half a pair
      {"\xF4\x90\x80\x80", U"\uFFFD"},                               // beyond the last character
  };
  for (const auto& [bytes, characters] : cases) {
    EXPECT_EQ(ToUtf32(bytes), characters);
    EXPECT_EQ(CharacterCount(bytes), characters.size());
    // The way through UTF-16 must mend the bytes just as the direct way does.
    EXPECT_EQ(ToUtf8(ToUtf16(bytes)), ToUtf8(characters));
  }
  EXPECT_EQ(ToUtf16("🐟").size(), 2u);
  // The halves of the pair stand in the wrong order, so neither finds its partner and each becomes
  // a sign.
  EXPECT_EQ(ToUtf8(std::u16string_view(u"\xDC1F\xD83D")), "\uFFFD\uFFFD");
  // Characters are counted, not bytes: the first two take 3 + 4 = 7 bytes.
  EXPECT_EQ(FirstCharacters("鱼🐟x", 2), "鱼🐟");
}

TEST(Text, NumbersReadTheSameInEveryCountry) {
  // Exponents begin below 0.0001 and at 1E+07 for floats, but at 1E+15 for doubles. Each type gets
  // the fewest digits that identify it, and minus zero loses its sign.
  const std::pair<FormatValue, const char*> cases[] = {{0.1f, "0.1"},
                                                       {0.0001f, "0.0001"},
                                                       {0.00001f, "1E-05"},
                                                       {9999999.f, "9999999"},
                                                       {1e7f, "1E+07"},
                                                       {-0.0, "0"},
                                                       {0.1 + 0.2, "0.30000000000000004"},
                                                       {1e15, "1E+15"},
                                                       {-2.5, "-2.5"},
                                                       {int64_t{-5}, "-5"},
                                                       {true, "True"}};
  for (const auto& [value, text] : cases) EXPECT_EQ(value.Text(), text);
  // Doubled braces become single ones. A number without an argument, a name and a lone brace stay
  // as they are.
  EXPECT_EQ(Format("{1}{0}{1} {{0}} {2} {x} }", {"a", 2}), "2a2 {0} {2} {x} }");
  int whole = 7;
  float real = 7;
  // 2147483648 is one more than the largest int. Spaces and trailing characters fail too: the
  // whole text must be a number.
  for (const char* text : {"", "+", "-", "+-5", "1 ", " 1", "0x1", "2147483648", "1.5", "1e3"})
    EXPECT_FALSE(ParseInt(text, whole)) << text;
  for (const char* text : {"", "nan", "inf", "-infinity", "1,5", "1e99", "+-1", "1f"})
    EXPECT_FALSE(ParseFloat(text, real)) << text;
  // A failed reading leaves the old number alone.
  EXPECT_TRUE(whole == 7 && real == 7);
  EXPECT_TRUE(ParseInt("+12", whole) && ParseFloat("-1e3", real));
  EXPECT_TRUE(whole == 12 && real == -1000);
}

TEST(Text, CaseAndKindNeedNoLocale) {
  EXPECT_EQ(ToLower("ÀÑ ΣΩΆ ЖЁ ＡＺ 鱼 Ÿ"), "àñ σωά жё ａｚ 鱼 ÿ");
  // Both sigmas become Σ, so going up and down again need not restore the text. ß has no single
  // capital letter and stays.
  EXPECT_EQ(ToUpper("àñ ςωά жё ａｚ 鱼 ÿß"), "ÀÑ ΣΩΆ ЖЁ ＡＺ 鱼 Ÿß");
  // Letters without case have a kind of their own. ³ and 〇 count as digits, and the invisible
  // U+200B is a control character, not a space.
  const std::pair<std::u32string_view, CharacterKind> kinds[] = {
      {U"AÉΩЖＡ", CharacterKind::Upper},
      {U"aßωжａı", CharacterKind::Lower},
      {U"鱼あヴー한々", CharacterKind::Letter},
      {U"09０³〇", CharacterKind::Digit},
      {U"_-。、！“…・", CharacterKind::Punctuation},
      {U"$+~￥🐟→", CharacterKind::Symbol},
      {U" \u00A0　", CharacterKind::Space},
      {U"\n\u200B", CharacterKind::Control}};
  for (const auto& [characters, kind] : kinds)
    for (const char32_t c : characters) EXPECT_EQ(KindOf(c), kind) << ToUtf8(std::u32string(1, c));
}

TEST(Text, DatesFollowTheirPattern) {
  const LocalDate evening{2026, 3, 7, 21, 5, 9, 6}, midnight{987, 12, 31, 0, 0, 0, 0};
  EXPECT_EQ(FormatDate("yyyy_MM_dd_HH_mm_ss", evening), "2026_03_07_21_05_09");
  EXPECT_EQ(FormatDate("M/d/yyyy h:mm:ss tt", evening), "3/7/2026 9:05:09 PM");
  // Hour 0 is 00 on the long clock and 12 AM on the short one, and yyyy fills the year up to four
  // digits.
  EXPECT_EQ(FormatDate("yyyy/MM/dd HH:mm h tt", midnight), "0987/12/31 00:00 12 AM");
  EXPECT_EQ(UtcDay(0), 0);
  // One second before the epoch belongs to the day before, so the division must round down and not
  // towards zero.
  EXPECT_EQ(UtcDay(-1), -1);
  EXPECT_EQ(UtcDay(86400 * 20000 - 1), 19999);
}

}  // namespace
}  // namespace seaside
