#pragma once
#include "engine/scene/Component.h"

#include <string>
#include <vector>

namespace seaside {

// A firework, which is an activity of the town while it lasts. Each child is a unit: particles that go off
// together.
class FireWorkGenerator : public Component {
 public:
  void PlayRandom(int number);  // so many shots, the last two as a finale
  // A step names its units: "2", or "0_1_3". Some seconds lie between steps.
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
  float _thisAccTime = 0;  // seconds since the last step
};

}  // namespace seaside
