#pragma once
#include "world/SceneItem.h"

namespace seaside {

class SceneEntrance;

// Something to ride.
class VehicleBase : public SceneItem {
 public:
  inline static int player_vehicle_this_uuid = 0;  // the newest id of the player's own vehicles

  virtual void OnChangeVehicleScene(Ref<SceneEntrance>) {}  // who rides along goes there, too
  void SetWorldPosBySetFootPos(float x, float y) { Host().SetPosition(Vec2(x, y)); }
};

}  // namespace seaside
