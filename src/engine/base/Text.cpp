/*
 * Converts between the UTF encodings, turns numbers into text and back, and cuts and fills
 * strings. UTF-8 is read through Next and written through Append, so the conversions replace bad
 * input instead of failing. Reals are written with to_chars and numbers are parsed with
 * from_chars, which ignore the locale. A FormatValue makes its text when it is created, and Format
 * only copies it into place.
 */
#include "engine/base/Text.h"

#include <charconv>
#include <cmath>
#include <cstdint>

namespace seaside {

namespace {

constexpr char32_t kBroken = 0xFFFD;

// Reads one character at `at` and moves past it.
char32_t Next(std::string_view text, size_t& at) {
  const auto first = static_cast<unsigned char>(text[at++]);
  if (first < 0x80) return first;
  // The first byte tells how many follow. 0x80 to 0xBF can only continue a character, and 0xC0 and
  // 0xC1 could only begin a needlessly long form, so they give 0.
  const int more = first >= 0xF0 && first < 0xF5 ? 3 : first >= 0xE0 ? 2 : first >= 0xC2 ? 1 : 0;
  if (more == 0 || first >= 0xF5) return kBroken;
  // Keeps the payload bits of the first byte: 5, 4 or 3 of them for 1, 2 or 3 further bytes.
  char32_t character = first & (0x3F >> more);
  for (int i = 0; i < more; ++i) {
    // The unfitting byte isn't consumed, so it begins the next character: E2 41 gives U+FFFD and
    // then "A".
    if (at == text.size() || (text[at] & 0xC0) != 0x80) return kBroken;
    character = character << 6 | (text[at++] & 0x3F);
  }
  // The least value that needs each length. E0 80 80 decodes to 0, which is below 0x800 and
  // therefore broken.
  static constexpr char32_t kLeast[] = {0, 0x80, 0x800, 0x10000};
  const bool isSurrogate = character >= 0xD800 && character < 0xE000;
  return character < kLeast[more] || isSurrogate || character > 0x10FFFF ? kBroken : character;
}

void Append(char32_t c, std::string& out) {
  if (c > 0x10FFFF || (c >= 0xD800 && c < 0xE000)) c = kBroken;
  if (c < 0x80) {
    out += static_cast<char>(c);
    return;
  }
  const int more = c < 0x800 ? 1 : c < 0x10000 ? 2 : 3;
  static constexpr int kMarks[] = {0, 0xC0, 0xE0, 0xF0};
  // U+20AC has two further bytes: 0xE0 | 0x2 gives E2, then the loop adds 82 and AC.
  out += static_cast<char>(kMarks[more] | c >> (6 * more));
  for (int i = more - 1; i >= 0; --i) out += static_cast<char>(0x80 | (c >> (6 * i) & 0x3F));
}

// "R" text of the invariant culture: shortest digits, exponent from 1E+15 (reals) or 1E+07 (floats) on.
template <class T>
std::string NumberText(T value, int firstExponent) {
  if (std::isnan(value)) return "NaN";
  if (std::isinf(value)) return value > 0 ? "Infinity" : "-Infinity";
  // Catches negative zero too, which would otherwise become "-0".
  if (value == 0) return "0";
  char digits[64];
  const T size = std::abs(value);
  // The fixed form is left for sizes from 0.0001 to below the limit, which also keeps it well
  // within the buffer. As floats, 9999999 stays fixed and 10000000 becomes 1E+07.
  const bool scientific = static_cast<double>(size) >= std::pow(10.0, firstExponent) || size < T(1e-4);
  const auto end = std::to_chars(digits, digits + sizeof digits, value,
                                 scientific ? std::chars_format::scientific : std::chars_format::fixed)
                       .ptr;
  std::string text(digits, end);
  if (scientific) text[text.find('e')] = 'E';
  return text;
}

template <class T>
bool ParseWhole(std::string_view text, T& value) {
  T read{};
  // from_chars accepts no plus sign. "+5" loses it here, while "+-5" keeps it and fails.
  if (text.size() > 1 && text[0] == '+' && text[1] != '-') text.remove_prefix(1);
  const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), read);
  // The number must reach the end of the text, so "12a" fails. `value` is written only on success.
  if (error != std::errc() || end != text.data() + text.size() || text.empty()) return false;
  if constexpr (std::is_floating_point_v<T>)
    if (!std::isfinite(read)) return false;  // "nan" and "inf" are no numbers here
  value = read;
  return true;
}

}  // namespace

std::u32string ToUtf32(std::string_view text) {
  std::u32string out;
  // Enough for any input, because each character uses up at least one byte.
  out.reserve(text.size());
  for (size_t at = 0; at < text.size();) out += Next(text, at);
  return out;
}

std::u16string ToUtf16(std::string_view text) {
  std::u16string out;
  out.reserve(text.size());
  for (size_t at = 0; at < text.size();) {
    char32_t c = Next(text, at);
    if (c >= 0x10000) {
      // Splits the character into two halves of 10 bits: U+1F600 leaves 0xF600, which gives D83D
      // and DE00.
      c -= 0x10000;
      out += static_cast<char16_t>(0xD800 + (c >> 10));
      c = 0xDC00 + (c & 0x3FF);
    }
    out += static_cast<char16_t>(c);
  }
  return out;
}

std::string ToUtf8(std::u32string_view text) {
  std::string out;
  for (const char32_t c : text) Append(c, out);
  return out;
}

std::string ToUtf8(std::u16string_view text) {
  std::string out;
  for (size_t i = 0; i < text.size(); ++i) {
    char32_t c = text[i];
    if (c >= 0xD800 && c < 0xE000) {
      // Only a high half directly before a low half forms a pair and uses up both units. A lone
      // half becomes U+FFFD.
      const bool isPair = c < 0xDC00 && i + 1 < text.size() && text[i + 1] >= 0xDC00 && text[i + 1] < 0xE000;
      c = isPair ? 0x10000 + ((c - 0xD800) << 10) + (text[++i] - 0xDC00) : kBroken;
    }
    Append(c, out);
  }
  return out;
}

size_t CharacterCount(std::string_view text) {
  size_t count = 0;
  for (size_t at = 0; at < text.size(); ++count) Next(text, at);
  return count;
}

std::string FirstCharacters(std::string_view text, size_t count) {
  // Moves by whole characters, so the cut can't split one. A count beyond the end gives the whole
  // text.
  size_t at = 0;
  while (count-- > 0 && at < text.size()) Next(text, at);
  return std::string(text.substr(0, at));
}

FormatValue::FormatValue(int value) : _text(std::to_string(value)) {}
FormatValue::FormatValue(int64_t value) : _text(std::to_string(value)) {}
FormatValue::FormatValue(float value) : _text(NumberText(value, 7)) {}
FormatValue::FormatValue(double value) : _text(NumberText(value, 15)) {}

std::string Format(std::string_view pattern, std::initializer_list<FormatValue> values) {
  std::string out;
  for (size_t i = 0; i < pattern.size(); ++i) {
    const char c = pattern[i];
    // Doubled braces come first, so "{{0}}" gives "{0}" and not a value.
    if ((c == '{' || c == '}') && i + 1 < pattern.size() && pattern[i + 1] == c) {
      out += c;
      ++i;
      continue;
    }
    const size_t end = c == '{' ? pattern.find('}', i) : pattern.npos;
    int place = -1;
    // If this fails, only the brace is copied and the scan goes on behind it, so "{x}" passes
    // through unchanged.
    if (end != pattern.npos && ParseInt(pattern.substr(i + 1, end - i - 1), place) && place >= 0 &&
        static_cast<size_t>(place) < values.size()) {
      out += values.begin()[place].Text();
      i = end;
    } else {
      out += c;
    }
  }
  return out;
}

// The parts point into `text`, which must outlive them. Empty parts are kept: "a,,b" gives three,
// and an empty text gives one.
std::vector<std::string_view> Split(std::string_view text, char separator) {
  std::vector<std::string_view> parts;
  for (size_t start = 0;;) {
    const size_t end = text.find(separator, start);
    parts.push_back(text.substr(start, end == text.npos ? text.npos : end - start));
    if (end == text.npos) return parts;
    start = end + 1;
  }
}

std::string_view Trim(std::string_view text) {
  constexpr std::string_view kSpace = " \t\r\n\v\f";
  const size_t first = text.find_first_not_of(kSpace);
  if (first == text.npos) return {};
  return text.substr(first, text.find_last_not_of(kSpace) - first + 1);
}

std::string ReplaceAll(std::string text, std::string_view from, std::string_view to) {
  // An empty `from` would be found at each position, and the loop would not end.
  if (from.empty()) return text;
  // Continues behind the inserted text, so replacing "a" with "aa" ends too.
  for (size_t at = 0; (at = text.find(from, at)) != text.npos; at += to.size())
    text.replace(at, from.size(), to);
  return text;
}

bool ParseInt(std::string_view text, int& value) { return ParseWhole(text, value); }
bool ParseInt(std::string_view text, int64_t& value) { return ParseWhole(text, value); }
bool ParseFloat(std::string_view text, float& value) { return ParseWhole(text, value); }
bool ParseFloat(std::string_view text, double& value) { return ParseWhole(text, value); }

}  // namespace seaside
