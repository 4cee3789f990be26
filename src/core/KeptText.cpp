/*
 * Puts kKeptValue before each value's text; without values, the result is the bare pattern.
 */
#include "core/KeptText.h"

namespace seaside {

std::string KeptText(std::string_view pattern, std::initializer_list<FormatValue> values) {
  std::string text(pattern);
  for (const FormatValue& value : values) text += kKeptValue + value.Text();
  return text;
}

}  // namespace seaside
