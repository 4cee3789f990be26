/*
 * Checks in the running main scene which music plays for a place, an hour and the weather, how
 * pieces follow each other and are resumed, and how the volume gives way to other sounds. The
 * tests choose a group with Enter(), let time pass with Run(), and read clip, position and volume
 * from the one AudioSource on the manager's object. A new choice is heard only after some frames,
 * so Run() stands between a change and its check.
 */
#include "characters/PawnManager.h"
#include "core/Game.h"
#include "core/InGameManager.h"
#include "core/audio/BGMManager.h"
#include "core/time/ClockManager.h"
#include "core/time/G_Time.h"
#include "engine/Engine.h"
#include "engine/assets/Scenes.h"
#include "engine/base/Log.h"
#include "engine/scene/Fields.h"
#include "engine/scene/World.h"
#include "engine/time/Tasks.h"
#include "support/DataFolder.h"
#include "support/Townspeople.h"
#include "world/BaseSceneManager.h"
#include "world/SceneEntrance.h"
#include "world/buildings/VritualHouse.h"

#include <gtest/gtest.h>

namespace seaside {
namespace {

// This source claims to play all the time, so in the test its distance alone decides whether the
// music is silent.
struct Radio : Component, MusicSource {
  Ref<Object> GetObj() const override { return Host(); }
  bool GetIsPlay() const override { return true; }
};

// The main scene with its own music.
class BGMManagerTest : public testing::Test {
 protected:
  BGMManagerTest() {
    Log::SetPrinted(LogLevel::Exception);
    engine.emplace(Engine::Options{.screen = {.headless = true}, .seed = 1});
    Tasks::instance().SetWaiting(true);
    // The game comes into being over several frames, and the tests need it complete, so frames run
    // until InGameManager exists.
    Scenes::instance().Switch("mainscene");
    while (!InGameManager::instance) Run(kFrame);
    HoldTownspeople();  // whoever goes through a door has the music chosen anew
  }
  static constexpr float kFrame = 0.02f;
  // At least one frame runs for any time above zero: Run(kFrame / 2) is exactly one frame of 0.02
  // s, which the fade test relies on.
  void Run(float seconds) {
    for (float now = 0; now < seconds; now += kFrame) engine->RunFrame(kFrame);
  }
  static BGMManager& Music() { return *BGMManager::instance; }
  static AudioSource& Source() { return *Music().Host().Get<AudioSource>(); }
  static std::string Playing() { return Source().IsPlaying() ? Source().Clip()->id : ""; }
  static void Enter(const char* group) {
    Music().SetThisGroup(std::make_shared<BGMSceneGroup>(BGMSceneGroup{group, {}}));
  }

  const DataFolder folder;
  std::optional<Engine> engine;
};

TEST_F(BGMManagerTest, EachPlaceHasItsMusicAtEachHour) {
  constexpr auto kSun = WeatherType::SUN_, kRain = WeatherType::RAIN_, kSnow = WeatherType::SNOW_;
  // The rows stand at the borders of the hours: evening lasts through 3, morning runs from 4 to
  // 10, normal from 11 to 17, and evening begins at 18. Rain silences main and cape but not home
  // or shop, and snow changes nothing at 10.
  const struct {
    const char* group;
    int hour;
    WeatherType weather;
    const char* music;
  } cases[] = {
      {"main", 3, kSun, "main_evening"},
      {"main", 4, kSun, "main_morning"},
      {"main", 10, kSnow, "main_morning"},
      {"main", 11, kSun, "main_normal"},
      {"main", 17, kSun, "main_normal"},
      {"main", 18, kSun, "main_evening"},
      {"main", 12, kRain, ""},
      {"cape", 12, kSun, "cape_normal"},
      {"cape", 12, kRain, ""},
      {"home", 10, kRain, "home_morning"},
      {"home", 11, kSun, "home_normal"},
      {"home", 0, kSun, "home_evening"},
      {"shop", 20, kRain, "shop_normal"},
      {"underwater", 5, kSun, "under_water"},
      {"concert_hall", 5, kSun, "concert_hall"},
  };
  const Json clips = ToJson(Music())["_audio_clip_dict"];
  for (const auto& [group, hour, weather, music] : cases) {
    EXPECT_EQ(BGMManager::MusicOf(group, hour, weather), music) << group << " " << hour;
    // Rows without music have no clip to look up, and a piece named like its group, as
    // concert_hall, is left out of the check.
    if (*music && std::string(music) != group) {
      EXPECT_TRUE(Sounds::instance().Has(clips[music].Get("_clip_id", ""))) << music;
    }
  }
}

TEST_F(BGMManagerTest, EveryPlaceHasMusic) {
  BaseSceneManager& places = *BaseSceneManager::instance;
  places.CreateNewVirtualHouse("scene_main_house_1");
  const Ref<PawnController> player = Hero();
  // The list is copied, so the loop does not depend on it while the player moves from scene to
  // scene.
  for (const Ref<BaseScene>& place : std::vector(places.AllSceneList())) {
    // The marker is set anew before each move, so a place that sets no group of its own is
    // noticed.
    Enter("no group");
    places.DirectPawnChangeScene(player, place->Host().GetBelow<SceneEntrance>());
    Run(1);
    EXPECT_NE(Music().ThisGroup()->_bgm_scene_group_id, "no group") << place->SceneId();
    if (place->Host().Get<VritualHouse>()) {
      EXPECT_EQ(Music().ThisGroup()->_bgm_scene_group_id, "home");
    }
  }
}

TEST_F(BGMManagerTest, MusicEndsAndBeginsAgainWithTheNextMinute) {
  Enter("shop");
  EXPECT_EQ(Playing(), "") << "it is on its way";
  Run(0.1f);
  EXPECT_EQ(Playing(), "shop_normal");
  // An unknown name stops what plays. The group is still shop, so its music is back within 1.5 s,
  // while after SetIsInPlay(false) the same time brings nothing.
  Music().playBGM("unheard_of");
  EXPECT_EQ(Playing(), "");
  Run(1.5f);
  EXPECT_EQ(Playing(), "shop_normal");
  Music().SetIsInPlay(false);
  Run(1.5f);
  EXPECT_EQ(Playing(), "");
}

TEST_F(BGMManagerTest, TwoPiecesTakeTurnsAndGoOnWhereTheyWereInterrupted) {
  Clock().DirectSetTime(12, 0);
  const auto playToTheEnd = [this] {
    // Starts half a second before the end, so the 2 s that follow reach about 1.5 s into the next
    // piece.
    Source().Play(Source().Clip()->Seconds() - 0.5f);
    Run(2);
  };
  Enter("main");
  Run(0.1f);
  EXPECT_EQ(Playing(), "main_normal");
  playToTheEnd();
  EXPECT_EQ(Playing(), "errands");
  // Takes errands to about 6.5 s. A position above 5 after the visit to the market then proves
  // that it was resumed and not begun again.
  Run(5);
  Enter("market");
  Run(0.1f);
  playToTheEnd();
  EXPECT_EQ(Playing(), "shop_normal");
  Enter("main");
  Run(0.1f);
  EXPECT_EQ(Playing(), "errands");
  EXPECT_GT(Source().Seconds(), 5);
  Music().SetIsInPlay(false);  // a negotiation
  Run(1);
  Music().SetIsInPlay(true);
  EXPECT_GT(Source().Seconds(), 5);
  playToTheEnd();
  EXPECT_EQ(Playing(), "main_normal");
  EXPECT_LT(Source().Seconds(), 2);
}

TEST_F(BGMManagerTest, MusicStepsBackAndReturnsInShortFades) {
  Enter("shop");
  Run(0.1f);
  const float full = Source().Volume();
  EXPECT_GT(full, 0.1f);

  Music().SetIsInOtherMusicPlaying(true);
  Run(kFrame / 2);
  // The goal is a tenth of full volume, so the way is 0.9 of it. A fifth of that is 0.18, which
  // leaves 0.82 after one frame.
  EXPECT_NEAR(Source().Volume(), full * 0.82f, 0.001f) << "a fifth of the way in 0.02 s";
  Run(1);
  EXPECT_NEAR(Source().Volume(), full / 10, 0.001f);
  Music().SetIsInHideBgmMusic(true);
  Run(1);
  EXPECT_NEAR(Source().Volume(), 0, 0.001f);
  Music().SetIsInOtherMusicPlaying(false);
  Music().SetIsInHideBgmMusic(false);

  const Ref<Object> radio = World::instance().Create("radio");
  Music().SetThisNearMusicSource(radio->Add<Radio>());
  const Vec3 player = Hero().Host().Position();
  // The limit is exclusive: at 15 the music is back at full volume, rising from the silence
  // before, and at 14.9 it is gone.
  for (const auto& [distance, volume] : {std::pair(15.f, full), {14.9f, 0.f}}) {
    radio->SetPosition(player + Vec3(0, 0, distance));
    Run(1);
    EXPECT_NEAR(Source().Volume(), volume, 0.001f) << distance;
  }
  // The radio is still set as the near source when it is destroyed, and the music must return
  // without being told.
  radio->DestroyNow();
  Run(1);
  EXPECT_NEAR(Source().Volume(), full, 0.001f);
}

}  // namespace
}  // namespace seaside
