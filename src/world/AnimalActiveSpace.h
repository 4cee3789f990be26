#pragma once
#include "engine/base/Vector.h"
#include "engine/scene/Component.h"

namespace seaside {

// An area in which an animal or a fish may stand or move.
class AnimalActiveSpace : public Component {
 public:
  virtual void Init() {}
  virtual Vec2 GetRandomPosInSpace();
  virtual Vec2 GetNearlyRandomPosInSpace(Vec2 start) { return start; }
  virtual Vec2 GetMinistPointFromStartToTargetPos(Vec2, Vec2 target) { return target; }
  virtual Vec2 GetPointInSpaceRange(Vec2 point) { return point; }
  virtual float GetPointRotation(Vec2) { return 0; }  // the slope at that point, in degrees
};

}  // namespace seaside
