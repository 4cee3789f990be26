#pragma once
#include "engine/base/Json.h"

#include <string>
#include <string_view>
#include <vector>

namespace seaside {

// Reads JSON with comments. It ignores quotes: "//" ends the line even inside a text, unless "http:" stands
// before it. Throws std::invalid_argument if there is nothing to read.
class JsonCReader {
 public:
  static std::string RemoveJsoncComments(std::string_view text);
  static Json ParseJsoncToJsonData(std::string_view text) { return Json::Parse(RemoveJsoncComments(text)); }
  static Json ParseJsoncFromTextAsset(const std::string& jsonTextAsset);  // reads content/texts/NAME.json

  // For files written by hand: any single value can be read as a text, and a missing one as an empty text.
  static std::string TextOf(const Json& value);
  static std::vector<std::string> TextsOf(const Json& array);
};

}  // namespace seaside
