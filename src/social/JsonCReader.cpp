/*
 * Strips comments and blank lines from JSON text so that the plain parser can read it, and turns
 * single values into texts. ParseJsoncFromTextAsset loads a file and passes it through the same
 * stripping.
 */
#include "social/JsonCReader.h"

#include "engine/base/Files.h"
#include "engine/base/Text.h"

#include <stdexcept>

namespace seaside {

namespace {

constexpr size_t kNowhere = std::string::npos;

std::string_view WithoutLineComment(std::string_view line) {
  // A "//" after "http:" is passed over and the search goes on, so a comment later in that line is
  // still cut.
  for (size_t at = line.find("//"); at != kNowhere; at = line.find("//", at + 1))
    if (!line.substr(0, at).ends_with("http:")) return line.substr(0, at);
  return line;
}

}  // namespace

std::string JsonCReader::RemoveJsoncComments(std::string_view text) {
  if (Trim(text).empty()) throw std::invalid_argument("JSON content cannot be null or empty.");
  std::string code;
  for (const std::string_view line : Split(text, '\n')) (code += WithoutLineComment(line)) += '\n';
  for (size_t begin = code.find("/*"); begin != kNowhere; begin = code.find("/*", begin)) {
    const size_t end = code.find("*/", begin + 2);
    if (end == kNowhere) break;
    code.erase(begin, end + 2 - begin);
  }
  std::erase(code, '\r');
  std::string kept;
  for (const std::string_view line : Split(code, '\n'))
    if (!Trim(line).empty()) (kept += line) += '\n';
  return kept;
}

Json JsonCReader::ParseJsoncFromTextAsset(const std::string& jsonTextAsset) {
  std::string text;
  if (!Files::Read(Files::Content() / "texts" / (jsonTextAsset + ".json"), text))
    throw std::invalid_argument("jsonTextAsset: TextAsset cannot be null.");
  return ParseJsoncToJsonData(text);
}

std::string JsonCReader::TextOf(const Json& value) {
  if (value.IsText()) return value.AsText();
  // Null, arrays and objects also give an empty text.
  return value.IsNumber() || value.IsBool() ? value.Write() : "";
}

std::vector<std::string> JsonCReader::TextsOf(const Json& array) {
  std::vector<std::string> texts;
  if (array.IsArray())
    for (const Json& value : array.Items()) texts.push_back(TextOf(value));
  return texts;
}

}  // namespace seaside
