#pragma once
#include "world/SceneItem.h"

#include <string>
#include <vector>

namespace seaside {

class PawnController;
class SceneEntrance;

enum class VehicleState { SHUT_DOWN, READY, RUNNING };

// Something to ride.
class VehicleBase : public SceneItem {
 public:
  bool PassengerCanJump() const { return false; }
  float MaxEnergy() const { return 100; }

  inline static int player_vehicle_this_uuid = 10;  // the newest id of the player's own vehicles

  std::string _vehilce_uuid;
  VehicleState _vehicleState = VehicleState::SHUT_DOWN;
  bool _isInPlayerSight = false;
  bool IsInStall() const { return false; }  // it stands open and sells what is in it

  std::vector<Ref<PawnController>> AllPawns() const { return {}; }  // who rides it
  void PawnDriveCar(Ref<PawnController>) {}
  void PawnDownCar(Ref<PawnController>) {}

  virtual void OnChangeVehicleScene(Ref<SceneEntrance>) {}  // who rides along goes there, too
  void SetWorldPosBySetFootPos(float x, float y) { Host().SetPosition(Vec2(x, y)); }
};

}  // namespace seaside
