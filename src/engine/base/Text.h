#pragma once
#include <initializer_list>
#include <string>
#include <string_view>
#include <vector>

namespace seaside {

// Text is UTF-8 everywhere. Broken sequences count and convert as U+FFFD.
std::u32string ToUtf32(std::string_view text);
std::u16string ToUtf16(std::string_view text);
std::string ToUtf8(std::u32string_view text);
std::string ToUtf8(std::u16string_view text);
// Characters (code points), and the first `count` of them.
size_t CharacterCount(std::string_view text);
std::string FirstCharacters(std::string_view text, size_t count);

// One value for a "{0}" place; numbers read the same in every country: 1.5, 1E+20.
class FormatValue {
 public:
  FormatValue(std::string_view text) : _text(text) {}
  FormatValue(const char* text) : _text(text) {}
  FormatValue(const std::string& text) : _text(text) {}
  FormatValue(int value);
  FormatValue(int64_t value);
  FormatValue(float value);
  FormatValue(double value);
  FormatValue(bool value) : _text(value ? "True" : "False") {}
  const std::string& Text() const { return _text; }

 private:
  std::string _text;
};

// Fills "{0}", "{1}" ... in any order and as often as they stand; "{{" and "}}" give single braces. A place
// without a value, or anything else between braces, stays as it is.
std::string Format(std::string_view pattern, std::initializer_list<FormatValue> values);

std::vector<std::string_view> Split(std::string_view text, char separator);
std::string_view Trim(std::string_view text);  // ASCII white space at both ends
std::string ReplaceAll(std::string text, std::string_view from, std::string_view to);

// The whole text must be the number; no locale has a say.
bool ParseInt(std::string_view text, int& value);
bool ParseInt(std::string_view text, int64_t& value);
bool ParseFloat(std::string_view text, float& value);
bool ParseFloat(std::string_view text, double& value);

}  // namespace seaside
