/*
 * Floats boats on the tide, stops them short of the shore and freezes what a FixedBoat carries.
 * InitFunc hooks updatePos to the clock's second tick and, for a FixedBoat, FreezeCatch to the
 * minute tick. Height and steering both ask SeaAround afresh, so without a sea a boat keeps its
 * height and moves unhindered.
 */
#include "world/Boat.h"

#include "core/ClockManager.h"
#include "engine/scene/Fields.h"
#include "items/TBeg.h"
#include "world/BaseSceneManager.h"
#include "world/TimeSetter.h"

namespace seaside {

namespace {
const ComponentType types[] = {ComponentType::Of<Boat>("Boat"), ComponentType::Of<FixedBoat>("FixedBoat")};
constexpr float kShallows = 4;  // units from the shore
constexpr int kFreezeSeconds = 3600;  // until it freezes, and until it thaws
}  // namespace

void Boat::InitFunc() {
  VehicleBase::InitFunc();
  ClockManager::instance->G_Time().secondUpdate.Set(this, [this] { updatePos(); });
}

Ref<Sea> Boat::SeaAround() const {
  const Ref<BaseScene> scene = BaseSceneManager::instance->GetPointScene(Host().Position());
  return scene ? scene->SceneSea() : nullptr;
}

void Boat::updatePos() {
  if (const Ref<Sea> sea = SeaAround()) Host().SetPosition(Vec2(Host().Position().x, sea->ThisTidalHeight() + _tidalOffset));
}

void Boat::MoveTo(float h) {
  const Ref<Sea> sea = SeaAround();
  const WorldRect water = sea ? sea->SeaRect() : WorldRect();
  const float outward = Host().Position().x - water.Center().x;
  // Only steering further out is stopped, so a grounded boat can still turn back. In a sea 100
  // wide the limit is 46 from the centre: at 47, h = 1 becomes 0 and h = -1 passes.
  const bool isAground = sea && outward * h > 0 && std::abs(outward) > water.width / 2 - kShallows;
  VehicleBase::MoveTo(isAground ? 0 : h);
}

void Boat::Describe(Fields& fields) {
  VehicleBase::Describe(fields);
  fields("_tidalOffset", _tidalOffset);
}

void FixedBoat::InitFunc() {
  Boat::InitFunc();
  ClockManager::instance->G_Time().minuteUpdate.Set(this, [this] { FreezeCatch(); });
}

void FixedBoat::FreezeCatch() {
  if (!VehicleBeg()) return;
  // With now at 5000, a stack last changed at 1399 is tagged, one changed at 1400 not yet.
  const int now = ClockManager::instance->G_Time().SecondTimeStamp();
  for (const TBeg::Item& stack : VehicleBeg()->GetAllBegItems())
    if (now - kFreezeSeconds > stack->ChangeBegSecondStamp())
      stack->SetDynamicTag("leng_dong", kFreezeSeconds);
}

}  // namespace seaside
