/*
 * Turns the clock into light and movement: on each display update it works out the darkness for
 * the second of the day, hands it to the colour setters and then passes the same second to the
 * active time setters, so that light and sky agree. StartUse subscribes Tick and runs it once at
 * once, so the scene doesn't wait for the next update. While the manager isn't in use, Tick does
 * nothing.
 */
#include "world/sky/DayLightManager.h"

#include "core/ExceptionHandler.h"
#include "core/Game.h"
#include "core/InGameManager.h"
#include "core/TotalGameManager.h"
#include "core/time/ClockManager.h"
#include "engine/scene/Fields.h"
#include "world/sky/ColorSetterManager.h"
#include "world/sky/TimeSetter.h"
#include "world/sky/WeatherManager.h"

namespace seaside {

namespace {

REGISTER_COMPONENT(DayLightManager);

}  // namespace

// In content: {"hour": 18, "minute": 30}
static Json Write(const SimpleTime& time) { return SimpleTime(time).ArchiveSave(); }
static void Read(SimpleTime& to, const Json& from, Object*) { to.ArchiveLoad(from); }

void DayLightManager::StartUse() {
  SingletonManager::StartUse();
  ClockManager::instance->displayUpdate.Set(this, [this] { Tick(); });
  Tick();
}

void DayLightManager::Tick() {
  if (!isInUse) return;
  const G_Time& clock = Clock();
  const int daySeconds = clock.Hour() * 3600 + clock.Minute() * 60 + clock.Second();
  // WeatherManager::GetLightRatio throws for snow, at any hour, because Darkness asks for it
  // before it looks at the time. An exception in the first step also skips the time setters for
  // this tick; the next tick tries both again.
  try {
    UpdateDayLight(daySeconds);
    UpdateTimeSetter(daySeconds);
  } catch (const std::exception&) {
    TotalGameManager::instance->TExceptionHandler()->UploadWarnning("DayLightManager Warnning");
  }
}

void DayLightManager::UpdateDayLight(int daySeconds) {
  _darkness = Darkness(daySeconds);
  Host().Get<ColorSetterManager>()->SetColorVal(_darkness);
}

// The tests run in the order of the day, so they need unnight_start <= unnight_end <= night_start.
// The dawn reads the curve backwards: with a dawn from 5:00 to 7:00, 6:30 reads it at 1 - 0.75 =
// 0.25. The light ratio then limits the brightness: a curve value of 0.4 and a ratio of 0.3 give 1
// - 0.3 * 0.6 = 0.82. After night_end the curve is read beyond 1.
float DayLightManager::Darkness(int daySeconds) const {
  const auto now = static_cast<float>(daySeconds);
  const auto a = static_cast<float>(night_start.GetTotalSeconds());
  const auto b = static_cast<float>(night_end.GetTotalSeconds());
  const auto c = static_cast<float>(unnight_start.GetTotalSeconds());
  const auto d = static_cast<float>(unnight_end.GetTotalSeconds());
  const float light = InGameManager::instance ? InGameManager::instance->WeatherMgr().GetLightRatio() : 1;
  if (now < c) return 1;
  if (now <= d) return 1 - light * (1 - night_curve.At(1 - (now - c) / (d - c)));
  if (now < a) return 1 - light;
  return 1 - light * (1 - night_curve.At((now - a) / (b - a)));
}

void DayLightManager::UpdateTimeSetter(int daySeconds) {
  for (const Ref<TimeSetter>& setter : TimeSetter::Active())
    if (setter) setter->updateTime(daySeconds);
}

void DayLightManager::Describe(Fields& fields) {
  FIELDS(night_curve, night_start, night_end, unnight_start, unnight_end);
  fields.Read("darkness", [this] { return _darkness; });
}

}  // namespace seaside
