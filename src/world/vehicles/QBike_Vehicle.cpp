/*
 * A vehicle without passenger seats that asks in a dialog before the player rides off on it.
 */
#include "world/vehicles/QBike_Vehicle.h"

#include "characters/PawnController.h"
#include "core/CommonOption.h"
#include "dialog/Talk.h"

namespace seaside {

REGISTER_COMPONENT(QBike_Vehicle);

void QBike_Vehicle::InitFunc() {
  VehicleBase::InitFunc();
  _maxPassengerNum = 0;
}

// The base class would still accept the rider, so an occupied bike is refused here for everybody.
bool QBike_Vehicle::CanInteracted(Ref<PawnController> pawn) {
  return !Driver() && VehicleBase::CanInteracted(pawn);
}

void QBike_Vehicle::OnSceneInteractItemSelected(Ref<PawnController> pawn, bool) {
  talk::Say(
      "",
      "欢迎使用Zoviz Bike！我们目前正处于试运营阶段，特别推出限时免费骑行活动。\nZoviz，让您的生活更便利。",
      {{"使用", While(this, [this, pawn] { PawnDriveCar(pawn); })}, {"取消", nullptr}});
}

}  // namespace seaside
