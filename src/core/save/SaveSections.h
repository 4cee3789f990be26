#pragma once
#include "engine/base/Json.h"

namespace seaside {

// What a save consists of: a table of the document's keys, each with the object that saves and loads its
// value.
class SaveSections {
 public:
  // Throws if a required section is missing or a value is of the wrong kind.
  static void Check(const Json& document);
  static void Save(Json& document);
  static void Load(const Json& document);
};

}  // namespace seaside
