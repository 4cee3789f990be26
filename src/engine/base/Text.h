#pragma once
#include <initializer_list>
#include <string>
#include <string_view>
#include <vector>

namespace seaside {

// All text is UTF-8. A broken sequence counts as U+FFFD.
std::u32string ToUtf32(std::string_view text);
std::u16string ToUtf16(std::string_view text);
std::string ToUtf8(std::u32string_view text);
std::string ToUtf8(std::u16string_view text);
// The number of characters (code points), and the first `count` characters.
size_t CharacterCount(std::string_view text);
std::string FirstCharacters(std::string_view text, size_t count);

// A value for a "{0}" place. Numbers don't depend on the system's language: 1.5, 1E+20.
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

// Replaces "{0}", "{1}" and so on, in any order and any number of times. "{{" and "}}" give single braces.
// Places without a value, and anything else between braces, stay unchanged.
std::string Format(std::string_view pattern, std::initializer_list<FormatValue> values);

std::vector<std::string_view> Split(std::string_view text, char separator);
std::string_view Trim(std::string_view text);  // removes ASCII white space at both ends
std::string ReplaceAll(std::string text, std::string_view from, std::string_view to);

// The whole text must be the number. The system's language settings don't matter.
bool ParseInt(std::string_view text, int& value);
bool ParseInt(std::string_view text, int64_t& value);
bool ParseFloat(std::string_view text, float& value);
bool ParseFloat(std::string_view text, double& value);

}  // namespace seaside
