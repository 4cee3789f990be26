/*
 * Fades the street's vehicles out of a show and moves them behind a talk at a stall. The three
 * entry points all walk the children of "vehicles" through ForEachVehicle and keep no state here:
 * the tint and the sorting order of each SortingGroup hold it. FadeOut therefore works in steps
 * until ShowAgain resets the tint, and SetBehind(false) finds what to move back by the sign of the
 * order.
 */
#include "dialog/Traffic.h"

#include "characters/PawnManager.h"
#include "core/Game.h"
#include "dialog/ShowSystem.h"
#include "dialog/shows/Show.h"
#include "engine/draw/Drawable.h"
#include "player/PlayerController.h"
#include "world/vehicles/Boat.h"
#include "world/vehicles/Vehicle_BarbecueStall.h"

#include <algorithm>

namespace seaside::traffic {

namespace {

// Subtracted from the sorting orders of vehicles, 86 to 90, to put them between the houses and bus shelters,
// up to -36, and what else stands in the street.
constexpr int kFarther = 121;

bool IsNeeded(const VehicleBase& vehicle) {
  if (Hero().TVehicle().Get() == &vehicle) return true;
  const std::shared_ptr<Show> show = ShowSystem::instance->ThisShow();
  return show && std::ranges::any_of(show->actor_list, [&](const Show::Actor& actor) {
           return actor.actor_obj.Get() == &vehicle.Host();
         });
}

template <class F>
void ForEachVehicle(F change) {
  const Ref<Object> vehicles = PawnManager::instance->Host().Child("vehicles");
  if (!vehicles) return;
  for (Object* object : vehicles->Children()) {
    const Ref<VehicleBase> vehicle = object->Get<VehicleBase>();
    const Ref<SortingGroup> looks = object->Get<SortingGroup>();
    if (vehicle && looks) change(*vehicle, *looks);
  }
}

}  // namespace

void FadeOut(float seconds) {
  constexpr float kSpeed = 3;
  ForEachVehicle([&](const VehicleBase& vehicle, SortingGroup& looks) {
    // At a speed of 3, full opacity is gone after a third of a second, and the maximum keeps alpha
    // from falling below 0.
    if (!IsNeeded(vehicle) && !vehicle.Host().Get<Boat>())
      looks.SetTint({1, 1, 1, std::max(looks.Tint().a - kSpeed * seconds, 0.f)});
  });
}

void ShowAgain() {
  ForEachVehicle([](const VehicleBase&, SortingGroup& looks) { looks.SetTint({}); });
}

void SetBehind(bool isBehind) {
  ForEachVehicle([&](const VehicleBase& vehicle, SortingGroup& looks) {
    const int order = looks.SortingOrder();
    if (vehicle.Host().Get<Boat>()) return;
    const Ref<Vehicle_BarbecueStall> cart = vehicle.Host().Get<Vehicle_BarbecueStall>();
    const bool isCounter = vehicle.IsInStall() || (cart && cart->IsOnStall());
    // An order of 88 becomes -33, just above the -36 of the shelters. The negative sign marks the
    // vehicle as moved, so a repeated call doesn't subtract twice.
    if (isBehind && order > 0 && !isCounter && !IsNeeded(vehicle)) looks.SetSortingOrder(order - kFarther);
    if (!isBehind && order < 0) looks.SetSortingOrder(order + kFarther);
  });
}

}  // namespace seaside::traffic
