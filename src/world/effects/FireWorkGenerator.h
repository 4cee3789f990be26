#pragma once
#include "engine/scene/Component.h"

#include <string>
#include <vector>

namespace seaside {

// A firework. While it runs, it counts as an activity of the town. Each child is a unit of particles that
// start together.
class FireWorkGenerator : public Component {
 public:
  void PlayRandom(int number);  // plays `number` random shots; the last two are the finale
  // Each step names its units: "2", or "0_1_3". There is a pause of some seconds between the steps.
  void StartPlayFirework(std::vector<std::string> steps);
  bool IsInPlaying() const { return _isInPlaying; }
  void SetIsInPlaying(bool plays);
  void hideAllFirework();
  const std::vector<std::string>& Steps() const { return _thisPlayFireworkUnitIdxList; }

  void OnFrame() override;
  void Describe(Fields& fields) override;

 private:
  void ShowStep();

  bool _isInPlaying = false;
  std::vector<std::string> _thisPlayFireworkUnitIdxList;
  size_t _thisPlayUnitIdx = 0;
  float _thisAccTime = 0;  // the seconds since the last step
  int64_t _start = 0;      // in game seconds
};

}  // namespace seaside
