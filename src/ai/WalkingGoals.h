#pragma once
#include "ai/PeopleGoal.h"

namespace seaside {

class SceneEntrance;

// Takes a townsperson to any place of the town. With `useVehicle`, the townsperson fetches the own vehicle
// first, unless the whole way is within one place outside the city.
class PeopleGotoGoal : public PeopleGoal {
 public:
  PeopleGotoGoal(Ref<AIController> owner, Destination target, bool useVehicle = false,
                 bool stayInVehicle = false);
  void Schedule() override;
  void OnExit() override;
  Ref<SceneEntrance> GetToNextSceneEntrance(const ScenePosPair& target) const;

 private:
  void PlanDrive(Ref<VehicleBase> vehicle);

  Destination _targetPos;
  bool _useVehicle, _stayInVehicle;
};

// Walks within a place, over stairs if necessary. Only x decides whether the target is reached.
class PeopleGotoInSameSceneGoal : public PeopleGoal {
 public:
  static constexpr float kArrived = 0.3f, kAtEntrance = 1.2f;

  PeopleGotoInSameSceneGoal(Ref<AIController> owner, ScenePosPair target, float tolerance = kArrived);
  void Schedule() override;
  void Tick(float deltaTime) override;

 private:
  ScenePosPair _targePos;
  float _enable_offset;
  bool _takesStairs = false;
};

// Walks to an entrance and through it. A vehicle that is too large for it is parked beside it.
class PeopleUseEntrance : public PeopleGoal {
 public:
  PeopleUseEntrance(Ref<AIController> owner, Ref<SceneEntrance> entrance);
  void Schedule() override;
  void OnEnter() override { PassIfNear(); }
  void Tick(float deltaTime) override;

 private:
  void PassIfNear();

  Ref<SceneEntrance> _entrance, _arrival;
  bool _isPrepared = false;  // for being seen at the arrival
};

// Looks for a parking place near the spot, drives there, and gets off.
class PeopleParkVehicle : public PeopleGoal {
 public:
  PeopleParkVehicle(Ref<AIController> owner, ScenePosPair spot)
      : PeopleGoal(owner, "people_park_vehicle"), _spot(std::move(spot)) {}
  void OnEnter() override;
  void Tick(float deltaTime) override;

 private:
  ScenePosPair _spot;
  float _seconds = 0;
};

// Gets into the driver's seat of a vehicle nearby, or out of the present vehicle.
class PeopleUpOrDownVehicle : public PeopleGoal {
 public:
  PeopleUpOrDownVehicle(Ref<AIController> owner, Ref<VehicleBase> vehicle, bool isUp);
  void OnEnter() override;

 private:
  Ref<VehicleBase> _vehicle;
  bool _isUpVehicle;
};

}  // namespace seaside
