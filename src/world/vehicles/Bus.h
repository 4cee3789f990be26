#pragma once
#include "world/vehicles/VehicleBase.h"

namespace seaside {

// The town's bus. The goals of its driver move it along its line.
class Bus : public VehicleBase {
 public:
  bool IsInRun() const { return _isInRun; }  // in service
  void SetIsInRun(bool isInRun) { _isInRun = isInRun; }
  bool IsInStop() const { return _isInStop; }
  void SetIsInStop(bool isInStop);
  bool IsFromLeftToRight() const { return _isFromLeftToRight; }
  void SetIsFromLeftToRight(bool isToRight) { _isFromLeftToRight = isToRight; }

  // Called at a stop: asks a waiting player to get on, or a riding player to get off.
  void DispathUpBusMessage();
  void DispathDownBusMessage();
  void addPassagerToBus(Ref<PawnController> pawn);
  void ForceAllPassengerDownBus();

  bool HasTimetable() const override { return true; }
  Vec3 PlaceAfterLoad(Vec3 seat) const override;  // the next stop
  std::string GetTxtName() override;              // says where it goes
  bool CanInteracted(Ref<PawnController> pawn) override;
  std::vector<CommonOption> GetVehicleOptions(Ref<PawnController>) override { return {}; }
  Json ArchiveSave() override;
  void ArchiveLoad(const Json& json) override;
  void Describe(Fields& fields) override;

 protected:
  void OnSceneInteractItemSeletetedUpdateOptions(Ref<PawnController> pawn) override;

 private:
  bool IsWaiting(Ref<PawnController> pawn) const;

  bool _isInRun = false, _isInStop = false, _isFromLeftToRight = true;
};

}  // namespace seaside
