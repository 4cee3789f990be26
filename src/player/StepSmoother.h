#pragma once
#include "engine/base/Vector.h"
#include "engine/scene/Component.h"

namespace seaside {

// For the visible part of what moves in fixed steps: shows it where its parent is between two of them, so
// that it moves as evenly as the screen can show.
class StepSmoother : public Component {
 public:
  static constexpr int kOrder = -100;  // before anybody moves

  void OnWake() override;
  void OnFixedStep() override;
  void OnLateFrame() override;

 private:
  Vec3 _home;    // in the parent
  Vec2 _before;  // where the parent was before the last step
  double _stepTime = 0;
};

}  // namespace seaside
