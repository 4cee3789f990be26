#pragma once
#include "world/vehicles/VehicleBase.h"

namespace seaside {

// A vehicle that floats: it rises and falls with the tide.
class Boat : public VehicleBase {
 public:
  void updatePos();
  void Moor();  // brings it back to its mooring
  void Describe(Fields& fields) override;

 protected:
  void InitFunc() override;
  float FreeWay(float way) const override;  // stops where the water is too shallow
  void StandOnGround() override {}          // it floats

 private:
  float _tidalOffset = 0;  // the height above the water
  Vec3 _mooring;
};

// The player's fishing boat, a repaired wreck. Fish that were in its hold for an hour are frozen.
class FixedBoat : public Boat {
 protected:
  void InitFunc() override;

 private:
  void FreezeCatch();
};

}  // namespace seaside
