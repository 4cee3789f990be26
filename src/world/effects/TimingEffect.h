#pragma once
#include "engine/scene/Object.h"

namespace seaside {

// A short effect that hands its object back when its time is up.
class TimingEffect : public Component {
 public:
  static Ref<Object> PlayAt(std::string_view id, Vec3 position);  // a new one of that template
  void PlayEffect();                                              // starts its time

  void Describe(Fields& fields) override;
  void OnFrame() override;

 private:
  float _setTime = 1;  // seconds
  bool _isPlaying = false;
  float _thisTime = 0;
};

}  // namespace seaside
