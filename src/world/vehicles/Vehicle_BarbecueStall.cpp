/*
 * Opens and closes the stall around the cart, together with the cart's light. InitFunc gathers the
 * seats and hides the stall. After that SetIsOnStall acts only when the state really changes, and
 * closing frees the guests before their seats vanish.
 */
#include "world/vehicles/Vehicle_BarbecueStall.h"

#include "characters/PawnController.h"
#include "engine/scene/Fields.h"
#include "homes/furniture/SII_HoldPeople.h"

namespace seaside {

REGISTER_COMPONENT(Vehicle_BarbecueStall);

void Vehicle_BarbecueStall::InitFunc() {
  VehicleBase::InitFunc();
  _seat_list = _obj_stall->AllBelow<SII_HoldPeople>(Inactive::Include);
  for (const Ref<SII_HoldPeople>& seat : _seat_list) seat->Init();
  // Has to agree with `_isOnStall`, which starts as false: SetIsOnStall(false) would return
  // without hiding anything.
  _obj_stall->SetActive(false);
}

void Vehicle_BarbecueStall::SetIsOnStall(bool isOpen) {
  if (std::exchange(_isOnStall, isOpen) != isOpen) OnChangeStallState();
}

void Vehicle_BarbecueStall::OnChangeStallState() {
  if (_isOnStall) {
    _obj_stall->SetLocalScale(Host().LocalScale());  // mirrored a second time, the sign can be read
  } else {
    for (const Ref<SII_HoldPeople>& seat : _seat_list)
      if (const Ref<PawnController> guest = seat->HoldPawn()) guest->CheckAndUnHoldItem();
  }
  _obj_stall->SetActive(_isOnStall);
  SetIsLightOn(_isOnStall);
}

void Vehicle_BarbecueStall::Describe(Fields& fields) {
  VehicleBase::Describe(fields);
  FIELDS(_obj_stall);
  fields.Read("IsOnStall", [this] { return _isOnStall; });
  fields.Call("SetIsOnStall", [this](const Json& isOpen) { SetIsOnStall(isOpen.AsBool()); });
}

}  // namespace seaside
