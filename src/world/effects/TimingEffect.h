#pragma once
#include "engine/scene/Object.h"

namespace seaside {

// A short effect that returns its object to the pool after a set time.
class TimingEffect : public Component {
 public:
  static Ref<Object> PlayAt(std::string_view templateId, Vec3 position);
  void PlayEffect();  // starts the time

  void Describe(Fields& fields) override;
  void OnFrame() override;

 private:
  float _setTime = 1;  // in seconds
  bool _isPlaying = false;
  float _thisTime = 0;
};

}  // namespace seaside
