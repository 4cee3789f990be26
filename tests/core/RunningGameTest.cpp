/*
 * Checks parts that need the whole game running: skipping time, the message for a new day, the
 * filing of objects by map cell, and the numbers that float up. The tests reach the managers
 * through InGameManager and drive them with engine frames, clock jumps or messages, then look at
 * the state left behind.
 */
#include "core/EffectTool.h"
#include "core/IngameCellManager.h"
#include "core/MESSAGE_TYPE.h"
#include "core/MessageDispatcher.h"
#include "core/time/DurationEffectManager.h"
#include "engine/draw/TextRenderer.h"
#include "engine/scene/World.h"
#include "engine/time/Time.h"
#include "farm/PlantItem.h"
#include "support/RunningGame.h"
#include "world/effects/ImgValEffect.h"

namespace seaside {
namespace {

TEST_F(RunningGameTest, ATimeSkipEndsInTimeAndCallsBackInPeace) {
  DurationEffectManager& skip = InGameManager::instance->DurationEffectMgr();
  const G_Time& time = Clock();
  const auto fail = [] { FAIL(); };
  // The quick way covers the same hour in 23 frames instead of 90.
  for (const auto& [isFast, frames] : {std::pair(false, 90), {true, 23}}) {
    ClockManager::instance->AddPauseGame();  // a panel is open
    const int start = time.SecondTimeStamp();
    std::string log;
    const auto onReached = [&] {
      // The callback runs while the skip still holds its pause and its lock: the panel's pause and
      // its own make 2, with 1 lock, hence "21".
      log = std::to_string(ClockManager::instance->PauseGameCount()) + std::to_string(Locks());
      // Starting or finishing a skip from inside the callback must do nothing, and the exception
      // must not keep the pause, the lock or the time scale from being released.
      skip.BeginNewWork(5, fail);
      skip.OnTimeReached();
      throw std::runtime_error("fails");
    };
    skip.BeginNewWork(3600, onReached, isFast);
    // Refused, since a skip is already under way, so its callback must never run.
    skip.BeginNewWork(5, fail);
    int taken = 0;
    // The bound keeps a skip that never ends from hanging the test.
    for (; skip.IsInWork() && taken < 1000; ++taken) engine->RunFrame(kFrame);
    EXPECT_NEAR(taken, frames, 1);
    // The clock may overshoot by up to 160 seconds but must not fall short of the hour.
    EXPECT_NEAR(time.SecondTimeStamp() - start, 3600 + 80, 80);
    EXPECT_EQ(log, "21");
    EXPECT_EQ(Locks(), 0);
    EXPECT_EQ(Time::instance().Scale(), 1);
    EXPECT_EQ(ClockManager::instance->SecondsPreTime(), 48);

    const int end = time.SecondTimeStamp();
    // The panel is still open, so the clock has to stand still after the skip.
    for (int i = 0; i < 60; ++i) engine->RunFrame(kFrame);
    EXPECT_EQ(time.SecondTimeStamp(), end);
    ClockManager::instance->RemovePauseGame();
  }
}

TEST_F(RunningGameTest, TheTownHearsOfANewDay) {
  int days = 0;
  InGameManager::instance->MsgDispatcher().AddListener(
      MESSAGE_TYPE::NEW_DAY, [&days](const AH_Message&) { ++days; }, "test", Owner());
  // A jump over three days counts as one new day, and the hour after it adds none.
  ClockManager::instance->addTimes(3 * 86400);
  ClockManager::instance->addTimes(3600);
  EXPECT_EQ(days, 1);
}

TEST_F(RunningGameTest, ThingsAreFoundByWhereTheyStoodWhenFiled) {
  IngameCellManager& cells = InGameManager::instance->TIngameCellManager();
  // The value travels as std::any with its exact type, so a plant's Ref is not taken for an
  // object's.
  const auto send = [](const char* type, std::any thing) {
    InGameManager::instance->MsgDispatcher().SendMessage({type, {thing}});
  };
  const Ref<Object> tree = World::instance().Create("tree"), stone = World::instance().Create("stone");
  const Ref<PlantItem> plant = tree->Add<PlantItem>();
  // Coordinates are cut towards zero: -900.5 and -900.1 both give -900, and 0.9 and -0.9 both give
  // 0. Rounding down would put the tree into -901.
  tree->SetPosition(Vec2(-900.5f, 0.9f));
  stone->SetPosition(Vec2(-900.1f, -0.9f));
  send(MESSAGE_TYPE::ON_PLACE_FINISHED, stone);
  send(MESSAGE_TYPE::ON_CREATE_LANDITEM, plant);  // no object
  send(MESSAGE_TYPE::ON_CREATE_LANDITEM, tree);
  // Filing the tree a second time must not list it twice.
  send(MESSAGE_TYPE::ON_CREATE_LANDITEM, tree);
  IngameCellManager::CellGroup& group = *cells.GetCellGroup("-900_0");
  EXPECT_EQ(group._allGameObjList, (std::vector{stone, tree}));
  EXPECT_EQ(group._allPlantItemList, std::vector{plant});
  EXPECT_EQ(cells.GetCellGroup("-901_0"), nullptr);

  // Having moved, the stone isn't taken out of its old cell by the message and stays listed there
  // until it is destroyed. The tree hasn't moved and is removed along with its plant.
  stone->SetPosition(Vec2(3, 3));
  send(MESSAGE_TYPE::ON_REMOVE_PLACED, stone);
  send(MESSAGE_TYPE::ON_LANDITEM_DEAD, tree);
  EXPECT_EQ(group._allGameObjList, std::vector{stone});
  EXPECT_TRUE(group._allPlantItemList.empty());
  stone->DestroyNow();
  // Asks for the cell again, by which time the destroyed stone is gone from it.
  EXPECT_TRUE(cells.GetCellGroup("-900_0")->_allGameObjList.empty());
}

TEST_F(RunningGameTest, AChangeFloatsUpAndIsGone) {
  for (int i = 0; i < 2; ++i) {  // the second time from the pool
    EffectTool::CreateWordEffect("energy", -12, {1, 2}, 0.8f);
    const Ref<Object> effect = World::instance().Find("ImageValEffect");
    EXPECT_EQ(effect->Position(), Vec3(1, 2));
    // Sign and amount are separate texts, so -12 is split into "-" and "12".
    EXPECT_EQ(effect->FindBelow("word_left")->Get<TextRenderer>()->Text(), "-");
    EXPECT_EQ(effect->FindBelow("word_right")->Get<TextRenderer>()->Text(), "12");
    for (int frame = 0; frame < 59; ++frame) engine->RunFrame(kFrame);
    EXPECT_TRUE(effect->IsActive());
    for (int frame = 0; frame < 3; ++frame) engine->RunFrame(kFrame);
    EXPECT_FALSE(effect->IsActive());
  }
  // Inactive ones are included: a single effect was made and used twice.
  EXPECT_EQ(World::instance().All<ImgValEffect>(Inactive::Include).size(), 1u);
}

}  // namespace
}  // namespace seaside
