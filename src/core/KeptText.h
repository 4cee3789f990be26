#pragma once
#include "engine/base/Text.h"

#include <initializer_list>
#include <string>
#include <string_view>

namespace seaside {

// Separates the values of a kept text.
inline constexpr char kKeptValue = '\x1f';

// A text with values that outlasts the moment, such as a letter, an offer or a name: saves can hold it, and
// GText::GetLocalizeText shows it in the language of the day. Give pattern and values in Chinese.
std::string KeptText(std::string_view pattern, std::initializer_list<FormatValue> values);

}  // namespace seaside
