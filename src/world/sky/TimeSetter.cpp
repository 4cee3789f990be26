/*
 * Moves, tints and fades the parts of the sky, the sea and the clocks by the second of the day.
 * Enabled components stand in one shared list, and DayLightManager calls updateTime on each entry
 * of a copy of it. Sun, moon, clouds and glow switch with the weather in dayUpdate, which their
 * Init hooks to the start of the day through FollowDays. The tide is also read from outside: boats
 * and rain ask Sea for its height and extent.
 */
#include "world/sky/TimeSetter.h"

#include "core/Game.h"
#include "core/InGameManager.h"
#include "core/time/G_Time.h"
#include "engine/base/Numbers.h"
#include "engine/draw/Camera.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/scene/Fields.h"
#include "engine/time/Sequence.h"
#include "world/BaseScene.h"
#include "world/sky/WeatherManager.h"

#include <algorithm>
#include <cmath>

namespace seaside {

namespace {

REGISTER_COMPONENT(Sun);
REGISTER_COMPONENT(Moon);
REGISTER_COMPONENT(Sea);
REGISTER_COMPONENT(Cloud);
REGISTER_COMPONENT(Glow);
REGISTER_COMPONENT(WindowWeather);
REGISTER_COMPONENT(ClockHands);

constexpr float kDay = 86400, kHalfDay = 43200;  // seconds

// Holds plain pointers, so an entry may stay only from OnEnable to OnDisable.
std::vector<TimeSetter*> activeTimeSetters;

void SetAlpha(SpriteRenderer& renderer, float alpha) {
  Color tint = renderer.Tint();
  tint.a = alpha;
  renderer.SetTint(tint);
}

}  // namespace

// A copy, so setters that are enabled or disabled during a round of updates don't disturb the
// caller's loop.
std::vector<Ref<TimeSetter>> TimeSetter::Active() {
  return {activeTimeSetters.begin(), activeTimeSetters.end()};
}
void TimeSetter::OnEnable() { activeTimeSetters.push_back(this); }
void TimeSetter::OnDisable() { std::erase(activeTimeSetters, this); }

void TimeSetter::FollowDays(float delay) {
  // WeatherManager draws the weather in another handler of the same dayUpdate. Without the wait,
  // Weather() could still give yesterday's.
  Clock().dayUpdate.Set(this, [this, delay] { Sequence().Wait(delay).Call(this, [this] { dayUpdate(); }); });
}

WeatherType TimeSetter::Weather() { return InGameManager::instance->WeatherMgr().TWeather(); }

// Sun and moon

void SkyBody::MoveTo(float share) {
  // A hidden body is left where it is; the next update after it is shown again puts it in place.
  if (!_body || !_body->IsActiveSelf()) return;
  // The curves give shares of the range, held within 0 to 1: with _min_x -10, _max_x 10 and a
  // curve value of 0.25, x becomes -5.
  _body->SetLocalPosition({Lerp(_min_x, _max_x, Clamp01(_posXCurve.At(share))),
                           Lerp(_min_height, _max_height, Clamp01(_posCurve.At(share))),
                           _body->LocalPosition().z});
  if (const auto renderer = _body->Get<SpriteRenderer>()) renderer->SetTint(_colGradient.At(share));
}

void SkyBody::dayUpdate() { SetShown(_body, Weather() == WeatherType::SUN_); }

void SkyBody::DescribeAs(Fields& fields, const std::string& name) {
  fields("_obj_" + name, _body);
  fields("_" + name + "_min_x", _min_x);
  fields("_" + name + "_max_x", _max_x);
  fields("_" + name + "_min_height", _min_height);
  fields("_" + name + "_max_height", _max_height);
  fields("_" + name + "PosXCurve", _posXCurve);
  fields("_" + name + "PosCurve", _posCurve);
  fields("_" + name + "ColGradient", _colGradient);
}

void Sun::Init() { FollowDays(0.5f); }
void Sun::updateTime(int daySeconds) { MoveTo(daySeconds / kDay); }
void Sun::Describe(Fields& fields) { DescribeAs(fields, "sun"); }

void Moon::Init() {
  FollowDays(0.5f);
  dayUpdate();
}

void Moon::updateTime(int daySeconds) {
  if (_phaseOf != Clock().Day()) ShowPhase();  // a loaded game begins on another day
  // The moon's path runs from noon to noon, half a day off the sun's. At 18:00, 64800 + 43200
  // wraps round to 21600, a share of 0.25; at midnight the share is 0.5.
  MoveTo(std::fmod(daySeconds + kHalfDay, kDay) / kDay);
}

void Moon::dayUpdate() {
  SkyBody::dayUpdate();
  ShowPhase();
}

void Moon::ShowPhase() {
  // Noted before the early return, so a moon without pictures isn't tried again on each update.
  _phaseOf = Clock().Day();
  if (!_body || _moon_sprite_list.empty()) return;
  // The day is the index into the list, held within its bounds: with 8 pictures, day 5 shows the
  // entry at 5 and day 12 the last one.
  const auto day = static_cast<size_t>(std::max(0, _phaseOf));
  if (const auto renderer = _body->Get<SpriteRenderer>())
    renderer->SetSprite(_moon_sprite_list[std::min(day, _moon_sprite_list.size() - 1)]);
}

void Moon::Describe(Fields& fields) {
  DescribeAs(fields, "moon");
  FIELDS(_moon_sprite_list);
}

// The sea

WorldRect Sea::SeaRect() const { return _rect_sea.MovedBy(Host().Position()); }

// Uses the ratio that the last updateTime stored, not the clock. With heights from -2 to 1 and a
// curve value of 0.5 the result is -0.5; if the heights are relative to a place at y 20, it is
// 19.5.
float Sea::ThisTidalHeight() const {
  const float height = Lerp(_tidalMinHeight, _tidalMaxHeight, Clamp01(_curve.At(_tidalHeightRatioVal)));
  const Ref<BaseScene> place = _tidalHeightsAreSceneRelative ? Host().GetAbove<BaseScene>() : nullptr;
  return place ? height + place->WorldPos().y : height;
}

void Sea::updateTime(int daySeconds) {
  if (!_useTidal) return;
  // Repeats every twelve hours: 15:00 is 54000 seconds, which leaves 10800 and gives 0.25, the
  // same as 3:00. It must be set before ThisTidalHeight is called below, which reads it.
  _tidalHeightRatioVal = std::fmod(static_cast<float>(daySeconds), kHalfDay) / kHalfDay;
  const Vec3 place = Host().Position();
  Host().SetPosition(Vec3{place.x, ThisTidalHeight(), place.z});
}

void Sea::Describe(Fields& fields) {
  FIELDS(_rect_sea, _useTidal, _tidalMinHeight, _tidalMaxHeight, _tidalHeightsAreSceneRelative, _curve);
}

// Clouds and glow

void Cloud::Init() {
  FollowDays(1);
  dayUpdate();
}

void Cloud::ApplyWeather(WeatherType weather) {
  const bool isFine = weather == WeatherType::SUN_;
  for (const Ref<Object>& cloud : _clouds) SetShown(cloud, isFine);
  for (const Ref<Object>& cloud : _darkCoulds) SetShown(cloud, !isFine);
}

void Cloud::updateTime(int daySeconds) {
  // Only the alpha of the gradient counts; the clouds keep their own colours.
  const float alpha = _alphaGradient.At(daySeconds / kDay).a;
  for (const auto* clouds : {&_clouds, &_darkCoulds})
    for (const Ref<Object>& cloud : *clouds)
      if (cloud && cloud->IsActiveSelf())
        if (const auto renderer = cloud->Get<SpriteRenderer>()) SetAlpha(*renderer, alpha);
  // The weather can change at midnight. The other sky is composed before, because that takes longer than a
  // frame.
  constexpr int kSoon = 600;
  // True after second 85800, the last ten minutes of the day. It takes the set that the present
  // weather hides, since that is the one a change would show.
  if (const Ref<Camera> camera = daySeconds > kDay - kSoon ? Camera::Main() : nullptr)
    for (const Ref<Object>& cloud : Weather() == WeatherType::SUN_ ? _darkCoulds : _clouds)
      if (cloud) camera->Prepare(*cloud, cloud->Position(), camera->Size());
}

void Cloud::Describe(Fields& fields) { FIELDS(_clouds, _darkCoulds, _alphaGradient); }

void Glow::Init() {
  FollowDays(0.5f);
  dayUpdate();
}

void Glow::updateTime(int daySeconds) {
  if (!_sun_glow) return;
  const float alpha = _glowColGradient.At(daySeconds / kDay).a;
  // Hidden renderers are included, so that the glow already has the right alpha when dayUpdate
  // shows it again.
  for (const auto& renderer : _sun_glow->AllBelow<SpriteRenderer>(Inactive::Include))
    SetAlpha(*renderer, alpha);
}

void Glow::dayUpdate() { SetShown(_sun_glow, Weather() == WeatherType::SUN_); }

void Glow::Describe(Fields& fields) { FIELDS(_sun_glow, _glowColGradient); }

// Asks for the weather at every update and so needs no FollowDays; a change in the middle of the
// day shows at the next update.
void WindowWeather::updateTime(int) { SetShown(_rain, Weather() == WeatherType::RAIN_); }
void WindowWeather::Describe(Fields& fields) { FIELDS(_rain); }

// Clocks

void ClockHands::updateTime(int daySeconds) {
  // Counts the hours since midnight, negative because a clockwise turn is negative. A mirrored
  // parent reverses the turning, so there the sign is positive. At 3:00 the value is -3: the hour
  // hand stands at -90 degrees and the minute hand, after three full turns, at the top.
  const float turns = (Host().Scale().x < 0 ? 1 : -1) * daySeconds / 3600.0f;  // of the minute hand
  _hourHand->SetLocalRotation(30 * turns);
  _minuteHand->SetLocalRotation(360 * turns);
}

void ClockHands::Describe(Fields& fields) { FIELDS(_hourHand, _minuteHand); }

}  // namespace seaside
