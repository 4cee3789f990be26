#pragma once
#include "engine/base/Json.h"

namespace seaside {

// An object that has its own state in a save.
class ArchiveInterface {
 public:
  virtual ~ArchiveInterface() = default;
  virtual Json ArchiveSave() = 0;
  // Missing keys leave the present values unchanged. Throws if a required key is missing.
  virtual void ArchiveLoad(const Json& json) = 0;
};

}  // namespace seaside
