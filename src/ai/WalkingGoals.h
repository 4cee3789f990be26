#pragma once
#include "ai/PeopleGoal.h"

namespace seaside {

class SceneEntrance;

// Takes a townsperson anywhere in the town, one place after the other. With `useVehicle` it fetches its own
// vehicle first, unless the way is within one place outside the city.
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

// Within the place, over its stairs if need be. Only x counts for arriving.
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

// Goes up to an entrance and through it. A vehicle that doesn't fit is parked beside it.
class PeopleUseEntrance : public PeopleGoal {
 public:
  PeopleUseEntrance(Ref<AIController> owner, Ref<SceneEntrance> entrance);
  void Schedule() override;
  void OnEnter() override { PassIfNear(); }
  void Tick(float deltaTime) override;

 private:
  void PassIfNear();

  Ref<SceneEntrance> _entrance;
};

// Into the driver's seat of a vehicle beside it, or out of whatever it rides.
class PeopleUpOrDownVehicle : public PeopleGoal {
 public:
  PeopleUpOrDownVehicle(Ref<AIController> owner, Ref<VehicleBase> vehicle, bool isUp);
  void OnEnter() override;

 private:
  Ref<VehicleBase> _vehicle;
  bool _isUpVehicle;
};

}  // namespace seaside
