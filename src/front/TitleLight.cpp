/*
 * Sets the game clock to a fixed hour when the title starts, then passes the clock's time to the
 * Animator each frame. OnStart picks the hour from the player's local time, and BeginAt can also
 * be called by name through Describe.
 */
#include "front/TitleLight.h"

#include "core/time/ClockManager.h"
#include "engine/animation/Animator.h"
#include "engine/base/Dates.h"
#include "engine/scene/Fields.h"

namespace seaside {

namespace {
REGISTER_COMPONENT(TitleLight);
constexpr int kMorning = 7, kDusk = 18;  // o'clock
}  // namespace

void TitleLight::OnStart() {
  // At 11:59 the title begins at 7:00, at 12:00 it begins at 18:00.
  BeginAt(ToLocalDate().hour < 12 ? kMorning : kDusk);
  OnFrame();  // else the first picture shows noon
}

void TitleLight::BeginAt(int hour) {
  ClockManager& clock = *ClockManager::instance;
  // Both times are set, so that they agree; OnFrame reads only R_Time.
  for (G_Time* time : {&clock.G_Time(), &clock.R_Time()}) time->DirectSetTime(hour, 0);
}

void TitleLight::OnFrame() {
  const G_Time& time = ClockManager::instance->R_Time();
  // Minutes become a fraction of the hour, so 18:30 gives 18.5 and the look changes gradually.
  _animator->SetFloat("Hour", static_cast<float>(time.Hour()) + static_cast<float>(time.Minute()) / 60);
}

void TitleLight::Describe(Fields& fields) {
  FIELDS(_animator);
  fields.Call("BeginAt", [this](const Json& hour) { BeginAt(hour.AsInt()); });
}

}  // namespace seaside
