#pragma once
#include "engine/base/Json.h"

namespace seaside {

// Which riddle hangs on which lantern, in a save.
class LanternRiddleArchiveManager {
 public:
  static Json ArchiveSave();
  static void ArchiveLoad(const Json& json);
};

}  // namespace seaside
