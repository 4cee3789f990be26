#pragma once
#include "engine/base/Vector.h"
#include "engine/scene/Component.h"
#include "world/effects/TimingEffect.h"

#include <string>
#include <vector>

namespace seaside {

// Drifts, each a little faster or slower than the others, until its time is up.
class MovingEffect : public TimingEffect {
 public:
  void OnEnable() override;
  void OnFrame() override;
  void Describe(Fields& fields) override;

 private:
  Vec3 move_speed;  // units a second
  float _wave_range = 0.2f;
  float _pace = 1;
};

// Now and then makes one of its effects, somewhere in its area. They must end by themselves.
class EffectGenerator : public Component {
 public:
  void OnFrame() override;
  void Describe(Fields& fields) override;

 private:
  Vec2 _genDurTime{1, 2};  // seconds between two, from and to
  float _accGenTime = 0;
  std::vector<std::string> _genObjIdList;
  Vec2 _genSize;  // of the area, around its object
};

}  // namespace seaside
