#include "world/Boat.h"

#include "core/ClockManager.h"
#include "engine/scene/Fields.h"
#include "items/TBeg.h"
#include "world/BaseSceneManager.h"
#include "world/TimeSetter.h"

namespace seaside {

namespace {
const ComponentType types[] = {ComponentType::Of<Boat>("Boat"), ComponentType::Of<FixedBoat>("FixedBoat")};
constexpr int kFreezeSeconds = 3600;  // until it freezes, and until it thaws
}  // namespace

void Boat::InitFunc() {
  VehicleBase::InitFunc();
  ClockManager::instance->G_Time().secondUpdate.Set(this, [this] { updatePos(); });
}

void Boat::updatePos() {
  const Vec3 at = Host().Position();
  const Ref<BaseScene> scene = BaseSceneManager::instance->GetPointScene(at);
  if (const Ref<Sea> sea = scene ? scene->SceneSea() : nullptr)
    Host().SetPosition(Vec2(at.x, sea->ThisTidalHeight() + _tidalOffset));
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
  const int now = ClockManager::instance->G_Time().SecondTimeStamp();
  for (const TBeg::Item& stack : VehicleBeg()->GetAllBegItems())
    if (now - kFreezeSeconds > stack->ChangeBegSecondStamp())
      stack->SetDynamicTag("leng_dong", kFreezeSeconds);
}

}  // namespace seaside
