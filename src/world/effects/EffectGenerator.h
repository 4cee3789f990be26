#pragma once
#include "engine/base/Vector.h"
#include "engine/scene/Component.h"
#include "world/effects/TimingEffect.h"

#include <string>
#include <vector>

namespace seaside {

// Moves at a slightly random speed and disappears after a set time.
class MovingEffect : public TimingEffect {
 public:
  void OnEnable() override;
  void OnFrame() override;
  void Describe(Fields& fields) override;

 private:
  Vec3 move_speed;  // in units per second
  float _wave_range = 0.2f;
  float _pace = 1;
};

// Creates one of its effects from time to time, at a random point of an area. Each effect ends by itself.
class EffectGenerator : public Component {
 public:
  void OnFrame() override;
  void Describe(Fields& fields) override;

 private:
  Vec2 _genDurTime{1, 2};  // the shortest and the longest pause between two effects, in seconds
  float _accGenTime = 0;
  std::vector<std::string> _genObjIdList;
  Vec2 _genSize;  // the size of the area around the object
};

}  // namespace seaside
