/*
 * Checks how the time of day and the weather drive the light, the sun, the moon, the tide and a
 * clock's hands. A probe stands in the world as a ColorSetter and keeps the last darkness it was
 * given. The tests call UpdateDayLight or updateTime with seconds since midnight, or start a new
 * day with a fixed random draw that decides the weather. The sky parts hang below one object,
 * which the fixture destroys at the end.
 */
#include "core/MESSAGE_TYPE.h"
#include "core/MessageDispatcher.h"
#include "engine/assets/Templates.h"
#include "engine/base/Random.h"
#include "engine/draw/SpriteRenderer.h"
#include "support/TownTest.h"
#include "world/sky/ColorSetter.h"
#include "world/sky/DayLightManager.h"
#include "world/sky/TimeSetter.h"
#include "world/sky/WeatherManager.h"

namespace seaside {
namespace {

class DarknessProbe : public ColorSetter {
 public:
  void UpdateColor(float val) override {
    if (isBroken) throw std::runtime_error("broken");
    seen = val;
  }
  // The value -1 lies outside the range of darkness and means that nothing has arrived yet.
  float seen = -1;
  bool isBroken = false;
};

class DayLightTest : public TownTest {
 protected:
  DayLightTest() : object(World::instance().Create("probe")) {
    // OnGameStart has to come after the clearing, so that the weather hears of new days again.
    Clock().dayUpdate.Clear();  // traders and trees would draw on chance before the weather does
    Weather().OnGameStart();
  }
  ~DayLightTest() override {
    object->DestroyNow();
    // The weather outlives the test, so it is set back to sun.
    Weather().SetTWeather(WeatherType::SUN_);
  }
  static WeatherManager& Weather() { return InGameManager::instance->WeatherMgr(); }
  static void NewDay(float chance) {
    // The draw must be set before the day is told, since the weather draws while it is being told.
    Random::Expect({chance});
    Clock().dayUpdate();
  }
  Ref<DarknessProbe> AddProbe() { return object->Add<DarknessProbe>(); }
  template <class T>
  Ref<T> AddSky(const std::string& record) {
    const Ref<Object> made = Templates::instance().Build(Json::Parse(record), object, "test");
    const Ref<T> part = made->GetBelow<T>();
    part->Init();
    return part;
  }

  const Ref<Object> object;
};

TEST_F(DayLightTest, DarknessFollowsTheTimeAndTheWeather) {
  const auto probe = AddProbe();
  struct Case {
    int hour, minute;
    WeatherType weather;
    float darkness;
  };
  // Dawn runs from 4:50 to 7:00, so 5:55 is 65 of its 130 minutes. Weather sets a floor and the
  // time fills the rest: at 17:48 the time gives 0.3, and with rain's 0.7 that makes 0.7 + 0.3 *
  // 0.3 = 0.79. At night the sum is 1 whatever the weather.
  for (const Case& test : {Case{0, 0, WeatherType::SUN_, 1},
                           {4, 49, WeatherType::RAIN_, 1},
                           {4, 50, WeatherType::SUN_, 1},      // dawn begins as dark as the night
                           {5, 55, WeatherType::SUN_, 0.46f},  // half of it has gone by
                           {7, 0, WeatherType::SUN_, 0},
                           {7, 0, WeatherType::RAIN_, 0.7f},
                           {12, 0, WeatherType::SUN_, 0},
                           {12, 0, WeatherType::CLOUD_, 0.2f},
                           {12, 0, WeatherType::RAIN_, 0.7f},
                           {17, 0, WeatherType::SUN_, 0},
                           {17, 48, WeatherType::SUN_, 0.3f},
                           {17, 48, WeatherType::RAIN_, 0.79f},
                           {23, 59, WeatherType::RAIN_, 1}}) {
    Weather().SetTWeather(test.weather);
    DayLightManager::instance->UpdateDayLight(test.hour * 3600 + test.minute * 60);
    EXPECT_NEAR(probe->seen, test.darkness, 0.001f) << test.hour << ":" << test.minute;
  }
}

TEST_F(DayLightTest, WhatFailsLeavesTheLightAsItWas) {
  const auto first = AddProbe(), broken = AddProbe(), last = AddProbe();
  DayLightManager::instance->UpdateDayLight(0);
  EXPECT_EQ(last->seen, 1);
  broken->isBroken = true;
  // The probes are told in the order they were added. The exception ends the round but does not
  // reach the test, so the first one gets noon's 0 and the last keeps midnight's 1.
  DayLightManager::instance->UpdateDayLight(12 * 3600);
  EXPECT_EQ(first->seen, 0);
  EXPECT_EQ(last->seen, 1);  // it comes after the broken one
  broken->Destroy();
  // Destroy takes effect with the frame; after that the round gets through to the last probe.
  RunFrame();
  DayLightManager::instance->UpdateDayLight(12 * 3600);
  EXPECT_EQ(last->seen, 0);
  Weather().SetTWeather(WeatherType::SNOW_);  // has no light of its own
  Clock().DirectSetTime(0, 0);
  EXPECT_NO_THROW(DayLightManager::instance->Tick());
  // Midnight would give 1, so the 0 shows that nothing was passed on.
  EXPECT_EQ(last->seen, 0);
}

TEST_F(DayLightTest, ThreeDaysOfTenAreRainy) {
  int told = 0;
  InGameManager::instance->MsgDispatcher().AddListener(
      MESSAGE_TYPE::WEATHER_CHANGED, [&told](const AH_Message&) { ++told; }, "test", object);
  // The limit of 0.3 itself still means rain.
  for (const auto& [chance, weather] : {std::pair{0.3f, WeatherType::RAIN_},
                                        {0.f, WeatherType::RAIN_},
                                        {0.301f, WeatherType::SUN_},
                                        {1.f, WeatherType::SUN_}}) {
    NewDay(chance);
    EXPECT_EQ(Weather().TWeather(), weather) << chance;
  }
  // Told on each of the four days, even where the weather stays the same.
  EXPECT_EQ(told, 4);
}

TEST_F(DayLightTest, SunMoonAndTideGoTheirWays) {
  const auto sun =
      AddSky<Sun>(R"({"Sun": {"_obj_sun": "disc", "_sun_min_x": -10, "_sun_max_x": 10, "_sun_max_height": 4,
      "_sunPosXCurve": [[0, -1], [1, 2]], "_sunPosCurve": [[0, 0], [0.5, 1], [1, 0]], "_sunColGradient": "#FF000080"},
      "children": [{"name": "disc", "SpriteRenderer": {}}]})");
  const auto moon =
      AddSky<Moon>(R"({"Moon": {"_obj_moon": "disc", "_moon_max_x": 24, "_moonPosXCurve": [[0, 0], [1, 1]],
      "_moon_sprite_list": ["sun", "moon"]}, "children": [{"name": "disc", "SpriteRenderer": {}}]})");
  const auto sea = AddSky<Sea>(
      R"({"Sea": {"_useTidal": true, "_tidalMinHeight": 1, "_tidalMaxHeight": 3, "_curve": [[0, 0], [1, 1]]}})");
  const Ref<Object> sunDisc = sun->Host().Child("disc"), moonDisc = moon->Host().Child("disc");
  struct Case {
    int hour;
    Vec2 sun;
    float moon, tide;
  };
  // The sun's x curve gives -0.25 at 6 and 1.25 at 18, which is held between 0 and 1, so the sun
  // waits at either end. The moon runs half a day ahead: at 6 it is at 0.75 of 24, which is 18.
  // The tide goes through its curve twice a day, so 6 is halfway from 1 to 3 and 12 starts again
  // at 1.
  for (const Case& test :
       {Case{0, {-10, 0}, 12, 1}, {6, {-10, 2}, 18, 2}, {12, {0, 4}, 0, 1}, {18, {10, 2}, 6, 2}}) {
    for (TimeSetter* part : {static_cast<TimeSetter*>(sun.Get()), static_cast<TimeSetter*>(moon.Get()),
                             static_cast<TimeSetter*>(sea.Get())})
      part->updateTime(test.hour * 3600);
    EXPECT_NEAR(sunDisc->LocalPosition().x, test.sun.x, 0.001f) << test.hour;
    EXPECT_NEAR(sunDisc->LocalPosition().y, test.sun.y, 0.001f) << test.hour;
    EXPECT_NEAR(moonDisc->LocalPosition().x, test.moon, 0.001f) << test.hour;
    EXPECT_NEAR(sea->Host().Position().y, test.tide, 0.001f) << test.hour;
    EXPECT_EQ(sea->ThisTidalHeight(), sea->Host().Position().y);
  }

  Clock().SetDay(20);  // beyond the list the last picture stays
  // Init picks the picture for the day, so it has to run again after the day is set.
  moon->Init();
  EXPECT_EQ(moonDisc->Get<SpriteRenderer>()->Sprite()->id, "moon");

  // A draw of 0 brings rain. The discs are still on at first and are switched off within the 40
  // frames.
  NewDay(0);
  EXPECT_TRUE(sunDisc->IsActiveSelf());
  for (int i = 0; i < 40; ++i) RunFrame();
  EXPECT_FALSE(sunDisc->IsActiveSelf());
  EXPECT_FALSE(moonDisc->IsActiveSelf());
  sun->updateTime(18 * 3600);
  EXPECT_EQ(sunDisc->LocalPosition().x, -10);  // it waits where it was when the rain began
}

TEST_F(DayLightTest, AMirroredRoomHasNoMirroredClock) {
  const auto clock = AddSky<ClockHands>(R"({"use": "clock_hands"})");
  for (const float side : {1.f, -1.f}) {
    // A side of -1 mirrors what hangs below the object. At three the hour hand's tip must still
    // lie to the right in the world, where a plain mirroring would put it to the left.
    object->SetLocalScale({side, 1});
    clock->updateTime(3 * 3600);
    EXPECT_GT(clock->Host().Child("_hourHand")->ToWorld({0, 1}).x, 0.9f) << "points to the right";
    EXPECT_GT(clock->Host().Child("_minuteHand")->ToWorld({0, 1}).y, 0.9f) << "points up";
  }
}

}  // namespace
}  // namespace seaside
