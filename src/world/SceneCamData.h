#pragma once
#include "engine/base/Vector.h"
#include "engine/scene/Component.h"

#include <limits>

namespace seaside {

// How the camera shows a place when nothing else is said.
struct SceneCamData {
  float size = 0;    // half the height that one sees
  Vec3 relativePos;  // of the camera, from whom it follows
  Vec2 moveRange{std::numeric_limits<float>::lowest(),
                 std::numeric_limits<float>::max()};  // of its x, from the place's root
  float shakeRange = 0;
  Vec2 FightSlotXRange = moveRange;

  void Describe(Fields& fields);
};

// From here the camera shows a place in another way; between two of these it changes gradually.
class SceneCamDataCell : public Component {
 public:
  float _targetCamSize = 3;
  Vec3 _offset;

  void Describe(Fields& fields) override;
};

}  // namespace seaside
