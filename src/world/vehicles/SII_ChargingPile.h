#pragma once
#include "world/objects/SceneInteractItem.h"

namespace seaside {

class HI_DianZuan;
class VehicleBase;

// A charging point. It charges a vehicle minute by minute, or a drill at once, for money.
class SII_ChargingPile : public SceneInteractItem {
 public:
  void OnBeginCharging(Ref<VehicleBase> vehicle);
  void OnEndCharging(Ref<VehicleBase> vehicle);
  void AskToInterrupt();  // asks a driver who wants to leave while the vehicle still charges

  void OnSceneInteractItemSelected(Ref<PawnController> pawn, bool enableDirectInvokeOption) override;
  void Describe(Fields& fields) override;

 private:
  static Ref<HI_DianZuan> GetChargingDrill(Ref<PawnController> pawn);
  void OfferVehicleCharge(Ref<PawnController> pawn);
  void OfferDrillCharge(Ref<HI_DianZuan> drill);
  void minuteUpdate();

  float _moneyPreEnergy = 1, _chargingEnergyPreMinute = 5;
  Ref<VehicleBase> _thisVehicle;
};

}  // namespace seaside
