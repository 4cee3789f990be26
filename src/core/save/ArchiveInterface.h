#pragma once
#include "engine/base/Json.h"

namespace seaside {

// Whatever has a state of its own in the save document.
class ArchiveInterface {
 public:
  virtual ~ArchiveInterface() = default;
  virtual Json ArchiveSave() = 0;
  // Missing keys keep the present values. Throws when a required one is missing.
  virtual void ArchiveLoad(const Json& json) = 0;
};

}  // namespace seaside
