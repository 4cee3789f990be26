#pragma once
#include "engine/base/Json.h"

#include <string>
#include <string_view>
#include <vector>

namespace seaside {

// Reads JSON with comments in it. It knows nothing of quotes: "//" ends a line even within a text, unless it
// follows "http:". Throws std::invalid_argument when there is nothing to read.
class JsonCReader {
 public:
  static std::string RemoveJsoncComments(std::string_view text);
  static Json ParseJsoncToJsonData(std::string_view text) { return Json::Parse(RemoveJsoncComments(text)); }
  static Json ParseJsoncFromTextAsset(const std::string& jsonTextAsset);  // content/texts/NAME.json

  // For files written by hand: any single value reads as a text, and what is missing as empty.
  static std::string TextOf(const Json& value);
  static std::vector<std::string> TextsOf(const Json& array);
};

}  // namespace seaside
