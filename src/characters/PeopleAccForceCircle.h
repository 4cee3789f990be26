#pragma once
#include "engine/base/Vector.h"
#include "engine/scene/Component.h"

namespace seaside {

// Shows how far the player has drawn a bow, and in which direction.
class PeopleAccForceCircle : public Component {
 public:
  float ThisVal() const { return _this_val; }
  void SetThisVal(float val);  // from 0 to 1
  Vec3 TargetDirection() const { return _target_direction; }
  void SetTargetDirection(Vec3 direction);

  void Describe(Fields& fields) override;

 private:
  Ref<Object> _circle_obj, _arrow_obj;
  float _circle_size_max = 1, _this_val = 0;
  Vec3 _target_direction;
};

}  // namespace seaside
