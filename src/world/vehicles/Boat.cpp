/*
 * Keeps boats on the tide and out of the shallows. The clock calls updatePos every second, which
 * takes the height from the surrounding sea, and FreeWay limits the steps sideways. FixedBoat adds
 * a check of its hold every minute.
 */
#include "world/vehicles/Boat.h"

#include "core/Game.h"
#include "core/time/G_Time.h"
#include "engine/scene/Fields.h"
#include "items/bags/TBeg.h"
#include "world/sky/TimeSetter.h"

namespace seaside {

namespace {
REGISTER_COMPONENT(Boat);
REGISTER_COMPONENT(FixedBoat);
constexpr float kShallows = 4;        // units from the shore
constexpr int kFreezeSeconds = 3600;  // until it freezes, and until it thaws
}  // namespace

void Boat::InitFunc() {
  VehicleBase::InitFunc();
  Clock().secondUpdate.Set(this, [this] { updatePos(); });
}

void Boat::updatePos() {
  if (const Ref<Sea> sea = SeaAround())
    Host().SetPosition(Vec2(Host().Position().x, sea->ThisTidalHeight() + _tidalOffset));
}

void Boat::Moor() {
  Host().SetPosition(_mooring);
  // The stored mooring knows nothing of the tide, so the height is corrected at once.
  updatePos();
}

float Boat::FreeWay(float way) const {
  const Ref<Sea> sea = SeaAround();
  const WorldRect water = sea ? sea->SeaRect() : WorldRect();
  const float outward = Host().Position().x - water.Center().x;
  // Blocks only steps away from the middle of the water, so a stranded boat can turn back. In
  // water 100 wide around x 0, a boat at 47 can't go right, because 47 > 50 - 4, but can go left.
  const bool isAground = sea && outward * way > 0 && std::abs(outward) > water.width / 2 - kShallows;
  return isAground ? 0 : way;  // the end of a place doesn't stop it: there it sails to the next one
}

void Boat::Describe(Fields& fields) {
  VehicleBase::Describe(fields);
  FIELDS(_tidalOffset, _mooring);
}

void FixedBoat::InitFunc() {
  Boat::InitFunc();
  Clock().minuteUpdate.Set(this, [this] { FreezeCatch(); });
}

void FixedBoat::FreezeCatch() {
  if (!VehicleBeg()) return;
  const int now = GameSeconds();
  for (const TBeg::Item& stack : VehicleBeg()->GetAllBegItems())
    if (now - kFreezeSeconds > stack->ChangeBegSecondStamp())
      stack->SetDynamicTag("leng_dong", kFreezeSeconds);
}

}  // namespace seaside
