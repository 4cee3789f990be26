/*
 * Plays out fainting from the moment blood runs out to waking in a bed. The first test only checks
 * the arithmetic of SleepFrom. The second needs a running town and steps it frame by frame: faint,
 * confirm the panel, sleep, then click through the helper's talk.
 */
#include "characters/DeadManager.h"
#include "core/time/DurationEffectManager.h"
#include "support/TownTest.h"
#include "ui/UIManager.h"
#include "ui/panels/DeadPanel.h"
#include "ui/panels/hud/DownDialogPanel.h"
#include "world/BaseSceneManager.h"

namespace seaside {
namespace {

TEST(DeadManager, OneWakesThreeHoursLaterButNeverBeforeSeven) {
  constexpr int kMinute = 60, kHour = 3600;
  // Three hours after 21:00 is midnight, so that sleep stretches to 7:00, ten hours in all. 20:59
  // ends at 23:59 and stays short. 4:59 ends at 7:59 and still counts as having a morning, while
  // 5:00 does not.
  const struct {
    int hour, minute, minutes;
    bool hasMorning;
  } cases[] = {{10, 0, 180, false}, {3, 0, 240, true},    {4, 59, 180, true}, {5, 0, 180, false},
               {22, 0, 540, true},  {20, 59, 180, false}, {21, 0, 600, true}, {0, 0, 420, true}};
  for (const auto& [hour, minute, minutes, hasMorning] : cases) {
    const DeadManager::Sleep sleep = DeadManager::SleepFrom(hour * kHour + minute * kMinute);
    EXPECT_EQ(sleep.seconds, minutes * kMinute) << hour;
    EXPECT_EQ(sleep.hasMorning, hasMorning) << hour;
  }
}

struct FaintTest : TownTest {};

TEST_F(FaintTest, WhoeverFaintsWakesInTheBedOfThatPartOfTheTown) {
  PlayerController& hero = Hero();
  DeadManager& dead = InGameManager::instance->DeadMgr();
  const struct {
    const char *where, *bed, *helper;
  } cases[] = {{"scene_haidi_2", "scene_lihuawan", "hai_ge"},
               {"scene_quickmart", "scene_yiyuan", "gao_yong"}};
  for (const auto& [where, bed, helper] : cases) {
    const Ref<BaseScene> scene = BaseSceneManager::instance->GetScene(where);
    BaseSceneManager::instance->DirectSetPawnSceneAndPos(&hero, Vec3(scene->Area().Center()), where);
    Player()->ChangeBlood(-1000);
    EXPECT_TRUE(dead.IsInDead());
    dead.InvokePlayerDead();  // once is enough
    for (int i = 0; i < 40; ++i) RunFrame(0.05f);
    const Ref<DeadPanel> panel = UIManager::instance->GetPanel<DeadPanel>();
    // Stops the test on failure, since nobody could confirm and the rest would be meaningless.
    ASSERT_TRUE(panel->Host().IsActive()) << where;
    panel->OnConfirm();
    const int start = Clock().SecondTimeStamp();
    // The cap of 3000 frames, 150 seconds of play, keeps a faint that never ends from hanging the
    // test.
    for (int i = 0; i < 3000 && dead.IsInDead(); ++i) RunFrame(0.05f);
    EXPECT_GE(Clock().SecondTimeStamp() - start, 3 * 3600);
    EXPECT_EQ(BaseSceneManager::instance->GetMainPlayerScene()->SceneId(), bed);
    const Ref<PlayerState> person = PawnManager::instance->GetPlayerByPeopleNameId(helper);
    EXPECT_EQ(BaseSceneManager::instance->GetPawnScene(person->Controller())->SceneId(), bed);
    EXPECT_LT(Length(Vec2(person->Host().Position() - hero.Host().Position())), 2) << helper;
    const auto box = UIManager::instance->GetPanel<DownDialogPanel>();
    for (int i = 0; i < 60; ++i) RunFrame(0.05f);
    EXPECT_TRUE(box->_isShow) << helper << " has something to say";
    for (int i = 0; i < 60; ++i) {
      if (box->_isShow) box->OnBtnNext();
      RunFrame(0.05f);
    }
    // Checked only after the talk is clicked away. The same hero faints again in the next round,
    // so a leftover lock or pause would carry over.
    EXPECT_EQ(Player()->_val_blood.ThisValInt(), 50);
    EXPECT_FALSE(hero._isInSleep);
    EXPECT_EQ(hero._lockPlayerInputNum, 0);
    EXPECT_EQ(ClockManager::instance->PauseGameCount(), 0);
  }
}

}  // namespace
}  // namespace seaside
