#pragma once
#include "engine/base/Files.h"

namespace seaside {

// Locks one folder for this process. The lock ends with the process, even after a crash, or when another
// folder is taken.
class FolderClaim {
 public:
  // Returns false if another process has locked the folder. A folder that can't be locked counts as free.
  static bool Take(const Files::Path& folder);
};

}  // namespace seaside
