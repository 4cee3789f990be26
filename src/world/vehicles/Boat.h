#pragma once
#include "world/vehicles/VehicleBase.h"

namespace seaside {

// It rises and falls with the tide.
class Boat : public VehicleBase {
 public:
  void updatePos();
  void Describe(Fields& fields) override;

 protected:
  void InitFunc() override;
  float FreeWay(float way) const override;  // as far as the water is deep enough

 private:
  float _tidalOffset = 0;  // above the water
};

// The fishing boat that was a wreck. What has lain in its hold for an hour is frozen.
class FixedBoat : public Boat {
 protected:
  void InitFunc() override;

 private:
  void FreezeCatch();
};

}  // namespace seaside
