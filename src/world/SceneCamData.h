#pragma once
#include "engine/base/Vector.h"
#include "engine/scene/Component.h"

#include <limits>

namespace seaside {

// How the camera shows a place, unless a SceneCamDataCell changes it.
struct SceneCamData {
  float size = 0;    // half the height of the view
  Vec3 relativePos;  // the camera's position relative to its target
  // The camera's x, relative to the place's root.
  Vec2 moveRange{std::numeric_limits<float>::lowest(), std::numeric_limits<float>::max()};
  float shakeRange = 0;
  Vec2 FightSlotXRange = moveRange;

  void Describe(Fields& fields);
};

// Sets how the camera shows the place from this point on. Between two cells the camera changes gradually.
class SceneCamDataCell : public Component {
 public:
  float _targetCamSize = 3;
  Vec3 _offset;

  void Describe(Fields& fields) override;
};

}  // namespace seaside
