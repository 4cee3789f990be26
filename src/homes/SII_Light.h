#pragma once
#include "world/SceneInteractItem.h"

namespace seaside {

// A lamp. Those of a place make it bright at night.
class SII_Light : public SceneInteractItem {
 public:
  bool IsOn() const { return _isOn; }
  float LightContribution() const { return _lightContribution; }
  void Describe(Fields& fields) override;

 private:
  bool _isOn = false;
  float _lightContribution = 1;
};

}  // namespace seaside
