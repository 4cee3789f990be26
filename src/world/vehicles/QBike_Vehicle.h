#pragma once
#include "world/vehicles/VehicleBase.h"

namespace seaside {

// A shared bicycle: anybody may ride it, for nothing.
class QBike_Vehicle : public VehicleBase {
 public:
  bool CanInteracted(Ref<PawnController> pawn) override;
  void OnSceneInteractItemSelected(Ref<PawnController> pawn, bool enableDirectInvokeOption) override;

 protected:
  void InitFunc() override;
};

}  // namespace seaside
