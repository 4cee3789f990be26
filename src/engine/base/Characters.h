#pragma once
#include <cstdint>
#include <string>
#include <string_view>

namespace seaside {

enum class CharacterKind : uint8_t { Upper, Lower, Letter, Mark, Digit, Punctuation, Symbol, Space, Control };

// The kind of a character, independent of the system's language settings. Letters without upper and lower
// case, such as Chinese ones, are `Letter`. Exact for Latin, Greek, Cyrillic, Chinese, kana, hangul and
// full-width forms, and for the signs among them; approximate for other scripts.
CharacterKind KindOf(char32_t character);

// Converts a single character, for the same scripts.
char32_t ToLower(char32_t character);
char32_t ToUpper(char32_t character);
std::string ToLower(std::string_view text);
std::string ToUpper(std::string_view text);

}  // namespace seaside
