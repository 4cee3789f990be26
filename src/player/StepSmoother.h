#pragma once
#include "engine/base/Vector.h"
#include "engine/scene/Component.h"

namespace seaside {

// Smooths the picture of an object that moves in fixed steps: it is drawn between the parent's last two
// positions.
class StepSmoother : public Component {
 public:
  static constexpr int kOrder = -100;  // before anything moves

  void OnWake() override;
  void OnFixedStep() override;
  void OnLateFrame() override;

 private:
  Vec3 _home;    // relative to the parent
  Vec2 _before;  // the parent's position before the last step
  double _stepTime = 0;
};

}  // namespace seaside
