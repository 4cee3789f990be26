/*
 * Finds the case and the kind of characters from two tables of ranges, without asking the system's
 * locale. kCapitals serves both directions: ToLower adds a range's distance, and ToUpper subtracts
 * it and checks that it lands on a capital. KindOf tries these two first and consults kKinds only
 * for characters that neither of them changes. The text versions decode UTF-8, convert character
 * by character and encode again.
 */
#include "engine/base/Characters.h"

#include "engine/base/Text.h"

namespace seaside {

namespace {

// Capitals, and how far away their small letters are. A step of 2: both alternate.
constexpr struct {
  // Both ends belong to the range. With a step of 2, only characters at an even distance from
  // `first` are capitals: 0x100 and 0x102 are, 0x101 is not.
  char32_t first, last;
  // `away` is negative where the small letter comes first: 0x178 - 121 is 0xFF.
  int away, step;
} kCapitals[] = {
    {'A', 'Z', 32, 1},     {0xC0, 0xD6, 32, 1},   {0xD8, 0xDE, 32, 1},   {0x100, 0x12E, 1, 2},
    {0x132, 0x136, 1, 2},  {0x139, 0x147, 1, 2},  {0x14A, 0x176, 1, 2},  {0x178, 0x178, -121, 1},
    {0x179, 0x17D, 1, 2},  {0x1CD, 0x1DB, 1, 2},  {0x386, 0x386, 38, 1}, {0x388, 0x38A, 37, 1},
    {0x38C, 0x38C, 64, 1}, {0x38E, 0x38F, 63, 1}, {0x391, 0x3A1, 32, 1}, {0x3A3, 0x3AB, 32, 1},
    {0x400, 0x40F, 80, 1}, {0x410, 0x42F, 32, 1}, {0x460, 0x480, 1, 2},  {0x48A, 0x4BE, 1, 2},
    {0x4C0, 0x4C0, 15, 1}, {0x4C1, 0x4CD, 1, 2},  {0x4D0, 0x52E, 1, 2},  {0xFF21, 0xFF3A, 32, 1}};

// The first range that fits decides, so '+' is a Symbol although '!' to '~' holds it too. The wide
// ranges may also span letters that have a case, as KindOf has answered for those before it looks
// here. 0x130 has its own entry because kCapitals leaves it out, and the range from 0xDF would
// make it Lower.
constexpr struct {
  char32_t first, last;
  CharacterKind kind;
} kKinds[] = {
    // A narrower range stands before the wider one around it.
    {0x00, 0x1F, CharacterKind::Control},
    {' ', ' ', CharacterKind::Space},
    {'$', '$', CharacterKind::Symbol},
    {'+', '+', CharacterKind::Symbol},
    {'0', '9', CharacterKind::Digit},
    {'<', '>', CharacterKind::Symbol},
    {'^', '^', CharacterKind::Symbol},
    {'`', '`', CharacterKind::Symbol},
    {'|', '|', CharacterKind::Symbol},
    {'~', '~', CharacterKind::Symbol},
    {'!', '~', CharacterKind::Punctuation},
    {0x7F, 0x9F, CharacterKind::Control},
    {0xA0, 0xA0, CharacterKind::Space},
    {0xA1, 0xA1, CharacterKind::Punctuation},
    {0xA7, 0xA7, CharacterKind::Punctuation},
    {0xAA, 0xAA, CharacterKind::Letter},
    {0xAB, 0xAB, CharacterKind::Punctuation},
    {0xAD, 0xAD, CharacterKind::Control},
    {0xB2, 0xB3, CharacterKind::Digit},
    {0xB5, 0xB5, CharacterKind::Lower},
    {0xB6, 0xB7, CharacterKind::Punctuation},
    {0xB9, 0xB9, CharacterKind::Digit},
    {0xBA, 0xBA, CharacterKind::Letter},
    {0xBB, 0xBB, CharacterKind::Punctuation},
    {0xBC, 0xBE, CharacterKind::Digit},
    {0xBF, 0xBF, CharacterKind::Punctuation},
    {0xD7, 0xD7, CharacterKind::Symbol},
    {0xF7, 0xF7, CharacterKind::Symbol},
    {0x130, 0x130, CharacterKind::Upper},
    {0xDF, 0x17F, CharacterKind::Lower},
    {0x180, 0x24F, CharacterKind::Letter},
    {0x300, 0x36F, CharacterKind::Mark},
    {0x390, 0x390, CharacterKind::Lower},
    {0x3AC, 0x3CE, CharacterKind::Lower},
    {0x430, 0x481, CharacterKind::Lower},
    {0x483, 0x489, CharacterKind::Mark},
    {0x48A, 0x52F, CharacterKind::Lower},
    {0x370, 0x3FF, CharacterKind::Lower},
    {0x530, 0x1FFF, CharacterKind::Letter},
    {0x2000, 0x200A, CharacterKind::Space},
    {0x200B, 0x200F, CharacterKind::Control},
    {0x2028, 0x2029, CharacterKind::Space},
    {0x202A, 0x202E, CharacterKind::Control},
    {0x202F, 0x202F, CharacterKind::Space},
    {0x2044, 0x2044, CharacterKind::Symbol},
    {0x2052, 0x2052, CharacterKind::Symbol},
    {0x205F, 0x205F, CharacterKind::Space},
    {0x2060, 0x206F, CharacterKind::Control},
    {0x2010, 0x205E, CharacterKind::Punctuation},
    {0x20D0, 0x20F0, CharacterKind::Mark},
    {0x2460, 0x249B, CharacterKind::Digit},
    {0x3000, 0x3000, CharacterKind::Space},
    {0x3004, 0x3004, CharacterKind::Symbol},
    {0x3005, 0x3006, CharacterKind::Letter},
    {0x3007, 0x3007, CharacterKind::Digit},
    {0x3012, 0x3013, CharacterKind::Symbol},
    {0x3020, 0x3020, CharacterKind::Symbol},
    {0x3021, 0x3029, CharacterKind::Digit},
    {0x302A, 0x302F, CharacterKind::Mark},
    {0x3031, 0x3035, CharacterKind::Letter},
    {0x3001, 0x3030, CharacterKind::Punctuation},
    {0x3099, 0x309A, CharacterKind::Mark},
    {0x309B, 0x309C, CharacterKind::Symbol},
    {0x30A0, 0x30A0, CharacterKind::Punctuation},
    {0x30FB, 0x30FB, CharacterKind::Punctuation},
    {0x3041, 0x318E, CharacterKind::Letter},
    {0x31F0, 0x31FF, CharacterKind::Letter},
    {0x3400, 0x4DBF, CharacterKind::Letter},
    {0x4E00, 0x9FFF, CharacterKind::Letter},
    {0xAC00, 0xD7A3, CharacterKind::Letter},
    {0xD800, 0xDFFF, CharacterKind::Control},  // half of a UTF-16 pair
    {0xF900, 0xFAD9, CharacterKind::Letter},
    {0xFE00, 0xFE0F, CharacterKind::Mark},
    {0xFEFF, 0xFEFF, CharacterKind::Control},
    {0xFF04, 0xFF04, CharacterKind::Symbol},
    {0xFF0B, 0xFF0B, CharacterKind::Symbol},
    {0xFF10, 0xFF19, CharacterKind::Digit},
    {0xFF1C, 0xFF1E, CharacterKind::Symbol},
    {0xFF3E, 0xFF3E, CharacterKind::Symbol},
    {0xFF40, 0xFF40, CharacterKind::Symbol},
    {0xFF41, 0xFF5A, CharacterKind::Lower},
    {0xFF5C, 0xFF5C, CharacterKind::Symbol},
    {0xFF5E, 0xFF5E, CharacterKind::Symbol},
    {0xFF01, 0xFF65, CharacterKind::Punctuation},
    {0xFF66, 0xFFDC, CharacterKind::Letter},
    {0x20000, 0x323AF, CharacterKind::Letter},
    {0xE0020, 0xE007F, CharacterKind::Control},
};

// Works on whole characters because the length in bytes can change: the long s takes two bytes in
// UTF-8, its capital S one. The number of characters stays the same, so 0xDF has no capital here
// and is kept.
template <class Convert>
std::string Converted(std::string_view text, Convert convert) {
  std::u32string characters = ToUtf32(text);
  for (char32_t& character : characters) character = convert(character);
  return ToUtf8(characters);
}

}  // namespace

// Returns anything that isn't a capital in the table unchanged, which KindOf relies on.
char32_t ToLower(char32_t c) {
  for (const auto& range : kCapitals)
    if (c >= range.first && c <= range.last && (c - range.first) % static_cast<char32_t>(range.step) == 0)
      return c + static_cast<char32_t>(range.away);
  return c;
}

char32_t ToUpper(char32_t c) {
  // These three share their capital with another small letter, which the table leads to, so they
  // need lines of their own. The way back doesn't restore them: 0xB5 becomes 0x39C, and that
  // becomes 0x3BC.
  if (c == 0xB5) return 0x39C;   // the micro sign is a small mu
  if (c == 0x3C2) return 0x3A3;  // sigma at the end of a word
  if (c == 0x17F) return 'S';    // so is the long s
  for (const auto& range : kCapitals) {
    // Assumes that c is a small letter of this range and checks the result: 0x3AC - 38 is 0x386, a
    // capital. If c is less than the distance, the result wraps to a huge number, which fails the
    // check against `last`.
    const char32_t capital = c - static_cast<char32_t>(range.away);
    if (capital >= range.first && capital <= range.last &&
        (capital - range.first) % static_cast<char32_t>(range.step) == 0)
      return capital;
  }
  return c;
}

// The case has to be tested before the table: 'A' and 'a' lie between '!' and '~', and would come
// out as Punctuation.
CharacterKind KindOf(char32_t c) {
  if (ToLower(c) != c) return CharacterKind::Upper;
  if (ToUpper(c) != c) return CharacterKind::Lower;
  for (const auto& range : kKinds)
    if (c >= range.first && c <= range.last) return range.kind;
  // What no range holds counts as a Symbol, for example 0xA9.
  return CharacterKind::Symbol;
}

std::string ToLower(std::string_view text) {
  // The lambda picks the overload for one character; the template couldn't deduce its type from
  // the bare name.
  return Converted(text, [](char32_t c) { return ToLower(c); });
}
std::string ToUpper(std::string_view text) {
  return Converted(text, [](char32_t c) { return ToUpper(c); });
}

}  // namespace seaside
