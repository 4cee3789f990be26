#pragma once
#include "engine/scene/Component.h"

namespace seaside {

class PlayerState;
class VehicleBase;

// Drives a character, shown or hidden.
class PawnController : public Component {
 public:
  Ref<PlayerState> _player;

  virtual void Init() {}
  virtual void TickMinute() {}
  virtual Ref<VehicleBase> TVehicle() const { return _vehicle; }  // the one it rides
  virtual bool IsInShow() const { return false; }

 private:
  Ref<VehicleBase> _vehicle;
};

}  // namespace seaside
