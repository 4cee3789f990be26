#pragma once
#include <cstdint>
#include <string>
#include <string_view>

namespace seaside {

enum class CharacterKind : uint8_t { Upper, Lower, Letter, Mark, Digit, Punctuation, Symbol, Space, Control };

// What a character is, the same in every country. Letters without case, such as Chinese, are `Letter`. Exact
// for Latin, Greek, Cyrillic, full-width forms, Chinese, kana, hangul and the signs around them; a good guess
// for others.
CharacterKind KindOf(char32_t character);

// One character for one, for the same scripts.
char32_t ToLower(char32_t character);
char32_t ToUpper(char32_t character);
std::string ToLower(std::string_view text);
std::string ToUpper(std::string_view text);

}  // namespace seaside
