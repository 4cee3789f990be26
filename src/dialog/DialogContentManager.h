#pragma once
#include "core/ArchiveInterface.h"

namespace seaside {

// The lines that townspeople say by the way.
class DialogContentManager {
 public:
  void Init() {}
  void OnGameStart() {}
  void ArchiveLoad(const Json&) {}
};

}  // namespace seaside
