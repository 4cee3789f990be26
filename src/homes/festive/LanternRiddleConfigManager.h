#pragma once
#include "engine/base/Ref.h"

#include <vector>

namespace seaside {

class SII_LanternRiddle;
struct LanternRiddleEntry;

// The riddles for the lanterns, read once in a run and dealt out by chance.
class LanternRiddleConfigManager {
 public:
  static const std::vector<LanternRiddleEntry>& EnsureLoaded();
  static std::vector<Ref<SII_LanternRiddle>> GetAllLanterns();

  // For those without one: a riddle that no other lantern has, while there are any.
  static bool TryAssignRiddleIfMissing(Ref<SII_LanternRiddle> lantern);  // whether it has one now
  static void AssignRandomRiddlesForAllLanterns();
  // For a new festival: all are unsolved again. Answers how many lanterns got a riddle.
  static int ForceRefreshAllLanternRiddles();
};

}  // namespace seaside
