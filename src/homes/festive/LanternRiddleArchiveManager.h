#pragma once
#include "engine/base/Json.h"

namespace seaside {

// Saves and loads the riddle of each lantern.
class LanternRiddleArchiveManager {
 public:
  static Json ArchiveSave();
  static void ArchiveLoad(const Json& json);
};

}  // namespace seaside
