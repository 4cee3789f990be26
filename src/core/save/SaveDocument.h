#pragma once
#include "engine/base/Files.h"
#include "engine/base/Json.h"

#include <string>
#include <string_view>

namespace seaside {

// The files of a saved game: their names, and the document as bytes.
class SaveDocument {
 public:
  // The folder "Saves", and the files of a playthrough in it.
  static Files::Path Folder();
  static Files::Path FileOf(const std::string& saveId) { return Folder() / (saveId + ".gsave"); }
  static Files::Path ThumbnailOf(const std::string& saveId) { return Folder() / (saveId + ".png"); }
  // Whether the id may name files: it has only digits and underscores.
  static bool IsSaveId(std::string_view saveId);

  static std::string Unscrambled(std::string bytes);
  static std::string ToBytes(const Json& document, bool isConvert = true);  // scrambled, or plain
  static Json FromBytes(std::string bytes);                                 // throws when it is no document
};

}  // namespace seaside
