#pragma once
#include "engine/base/Files.h"

namespace seaside {

// The one folder that this process keeps for itself until it ends, however it does, or takes another.
class FolderClaim {
 public:
  // False while another process has it. A folder that can't be locked is nobody's.
  static bool Take(const Files::Path& folder);
};

}  // namespace seaside
