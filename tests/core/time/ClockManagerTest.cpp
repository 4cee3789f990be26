/*
 * Runs the game clock on simulated engine frames and checks its pace, its pauses, jumps in time
 * that are shown while they pass, and loading. The fixture ticks the clock and then the sequences
 * in each frame, so a shown jump and the ordinary passing of time share one course of frames.
 */
#include "core/time/ClockManager.h"
#include "engine/base/Log.h"
#include "engine/scene/Fields.h"
#include "engine/scene/World.h"
#include "engine/time/Sequence.h"
#include "engine/time/Time.h"

#include <gtest/gtest.h>

namespace seaside {
namespace {

class ClockManagerTest : public testing::Test {
 protected:
  ClockManagerTest() {
    Log::SetPrinted(LogLevel::Exception);
    clock->Init();
  }
  // Sequences are ended here, before the members they may still work on are destroyed.
  ~ClockManagerTest() override { Sequence::KillAll(); }

  // The game clock's minutes after half a minute more.
  int Minutes() {
    // 300 frames of 0.1 s make 30 s. With a day of 1440 minutes in 30 real minutes, that is 24
    // game minutes.
    for (int i = 0; i < 300; ++i) {
      engineTime.BeginFrame(0.1f);
      clock->Tick(engineTime.Frame());
      Sequence::RunAll();
    }
    return clock->G_Time().SecondTimeStamp() / 60;
  }

  World world;
  Time engineTime;
  Ref<ClockManager> clock = world.Create("clock")->Add<ClockManager>();
};

TEST_F(ClockManagerTest, ADayTakesHalfAnHourOfPlaying) {
  EXPECT_EQ(Minutes(), 24);
  clock->SetRatioRareSecondsPreDay(0.5f);
  EXPECT_EQ(Minutes(), 24 + 48);
  // The speed is cut to its limit of 2, and the engine's time scale follows it.
  clock->SetTimeSpeed(12);
  EXPECT_EQ(clock->TimeSpeed(), 2);
  EXPECT_EQ(engineTime.Scale(), 2);
}

TEST_F(ClockManagerTest, PausesAreCounted) {
  // Removing a pause that was not added must not count below zero; otherwise two pauses and one
  // removal would already let the clock run.
  clock->RemovePauseGame();
  clock->AddPauseGame();
  clock->AddPauseGame();
  clock->RemovePauseGame();
  EXPECT_EQ(Minutes(), 0);
  EXPECT_EQ(clock->R_Time().SecondTimeStamp() / 60, 24);
  clock->RemovePauseGame();
  EXPECT_EQ(Minutes(), 24);
}

TEST_F(ClockManagerTest, TimeStandsStillWhileItsPassingIsShown) {
  int hours = 0;
  clock->G_Time().hourUpdate.Add(Owner(), [&hours] { ++hours; });
  clock->addTimes(7200, true, 45);
  EXPECT_EQ(Minutes(), 0);
  // The first jump ends 15 s into the next half minute and adds 120 minutes to these 60; the
  // remaining 15 s add 12. The hour goes from 0 to 1 and then straight to 3, hence two updates.
  clock->addTimes(3600, true, 45);  // at once: one is running
  EXPECT_EQ(clock->G_Time().Hour(), 1);
  EXPECT_EQ(Minutes(), 180 + 12);
  EXPECT_EQ(hours, 2);
}

TEST_F(ClockManagerTest, TheFirstDayHasItsWeekday) {
  clock->G_Time().SetMonth(1);
  clock->Init();
  EXPECT_EQ(clock->G_Time().WeekDay(), 31 % 7);
}

TEST_F(ClockManagerTest, ASaveBringsTheDateAndItsWeekdayBack) {
  clock->G_Time().dayUpdate.Add([] { FAIL(); });
  // Seconds have no key of their own; they follow from the stamp, as 90061 is 1501 * 60 + 1.
  const std::string saved = R"({"second_stamp":90061,"year":0,"month":3,"day":4,"hour":1,"minute":1})";
  clock->ArchiveLoad(Json::Parse(saved));
  EXPECT_EQ(clock->ArchiveSave().Write(), saved);
  EXPECT_EQ(clock->G_Time().Second(), 1);
  // Months and days count from 0 and year 0 is a leap year, so three full months and 4 days have
  // passed.
  EXPECT_EQ(clock->G_Time().WeekDay(), (31 + 29 + 31 + 4) % 7);
  EXPECT_THROW(clock->ArchiveLoad(Json::Parse(R"({"year":1})")), std::exception);
  EXPECT_THROW(clock->ArchiveLoad(Json::Parse(R"({"second_stamp":1,"month":12})")), std::exception);
  EXPECT_THROW(clock->ArchiveLoad(Json::Parse(R"({"second_stamp":1,"day":-1})")), std::exception);
}

}  // namespace
}  // namespace seaside
