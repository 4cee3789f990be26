#pragma once
#include "engine/base/Json.h"

namespace seaside {

// Which riddle hangs on which lantern, in a save.
class LanternRiddleArchiveManager {
 public:
  static Json ArchiveSave() { return Json::MakeObject({{"lantern_state_list", Json::MakeArray()}}); }
  static void ArchiveLoad(const Json&) {}
};

}  // namespace seaside
