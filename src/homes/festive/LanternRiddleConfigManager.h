#pragma once
#include "engine/base/Ref.h"

#include <vector>

namespace seaside {

class SII_LanternRiddle;
struct LanternRiddleEntry;

// Reads the riddles once and gives each lantern a random one.
class LanternRiddleConfigManager {
 public:
  static const std::vector<LanternRiddleEntry>& EnsureLoaded();
  static std::vector<Ref<SII_LanternRiddle>> GetAllLanterns();

  // Gives the lantern a riddle if it has none. No two lanterns share one while there are enough riddles.
  // Returns whether the lantern has a riddle now.
  static bool TryAssignRiddleIfMissing(Ref<SII_LanternRiddle> lantern);
  static void AssignRandomRiddlesForAllLanterns();
  // For a new festival: all riddles are unsolved again. Returns how many lanterns got a riddle.
  static int ForceRefreshAllLanternRiddles();
};

}  // namespace seaside
