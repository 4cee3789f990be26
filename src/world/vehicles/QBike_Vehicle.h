#pragma once
#include "world/vehicles/VehicleBase.h"

namespace seaside {

// A shared bicycle. Anybody may ride it for free.
class QBike_Vehicle : public VehicleBase {
 public:
  bool CanInteracted(Ref<PawnController> pawn) override;
  void OnSceneInteractItemSelected(Ref<PawnController> pawn, bool enableDirectInvokeOption) override;

 protected:
  void InitFunc() override;
};

}  // namespace seaside
