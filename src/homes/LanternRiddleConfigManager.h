#pragma once
namespace seaside {

// The riddles for the lanterns.
class LanternRiddleConfigManager {
 public:
  static void AssignRandomRiddlesForAllLanterns() {}
};

}  // namespace seaside
