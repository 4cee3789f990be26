/*
 * Drives the clock, sequences, background tasks and routines by hand, frame by frame, and compares
 * what they did. In most tests steps append words to one string and Run closes a frame with a dot,
 * so a single expected string fixes both the order of the steps and the frame they fall in. The
 * clock has to begin its frame before sequences, task results and end-of-frame work run, in that
 * order.
 */
#include "engine/time/Routine.h"
#include "engine/time/Sequence.h"
#include "engine/time/Tasks.h"
#include "engine/time/Time.h"

#include <gtest/gtest.h>

#include <thread>

namespace seaside {
namespace {

TEST(Time, TheScaleAddsStepsAndNeverLengthensThem) {
  struct Case {
    float seconds, scale, frame;
    std::vector<int> steps;
  };
  // With a step of 0.02, frames of 1/60 add up to 0.0167, 0.0333 and so on: the first owes no
  // step, the second one. A frame of 3 seconds is cut to 0.1 before it is scaled, which is 5 steps
  // at scale 1; at scale 10 it would be 50, but no more than 10 are done.
  const Case cases[] = {
      {0.02f, 1, 0.02f, {1, 1, 1, 1}},
      {1 / 60.f, 1, 1 / 60.f, {0, 1, 1, 1, 1, 1, 0, 1}},
      {1 / 60.f, 10, 10 / 60.f, {8, 8, 9, 8, 8, 9}},
      {3, 1, 0.1f, {5, 5, 5}},
      {3, 10, 1, {10, 10, 10}},  // what is owed beyond that is dropped
      {0.02f, 0, 0, {0, 0}},
  };
  for (const Case& c : cases) {
    Time time;
    time.SetScale(c.scale);
    for (const int expected : c.steps) {
      const int steps = time.BeginFrame(c.seconds);
      EXPECT_EQ(steps, expected) << c.seconds << " x " << c.scale;
      EXPECT_FLOAT_EQ(time.Frame(), c.frame);
      const double now = time.Now();
      double last = -1;
      for (int i = 0; i < steps; ++i) {
        // Between BeginStep and EndStep the clock shows the time of the step; afterwards it must
        // be back at that of the frame.
        time.BeginStep();
        EXPECT_EQ(time.Frame(), Time::kStep);
        EXPECT_NEAR(i > 0 ? time.Now() - last : Time::kStep, Time::kStep, 1e-6);
        last = time.Now();
        time.EndStep();
      }
      EXPECT_EQ(time.Now(), now);
      EXPECT_LE(last, now + 1e-5);
    }
  }
}

class TimedTest : public testing::Test {
 protected:
  // Sequences are kept outside the fixture while their steps refer to its members, so what is left
  // of them must go before the members do.
  ~TimedTest() override { Sequence::KillAll(); }

  // Frames, each closed with a dot; `hook` runs in the first.
  std::string Run(float seconds, int frames, const std::function<void()>& hook = nullptr) {
    for (int i = 0; i < frames; ++i) {
      time.BeginFrame(seconds);
      // Before RunAll, so that a sequence begun here has its first steps in this same frame.
      if (hook && i == 0) hook();
      Sequence::RunAll();
      tasks.Deliver();
      tasks.RunEndOfFrame();
      said += '.';
    }
    return std::exchange(said, "");
  }
  std::function<void()> Say(const char* word) {
    return [this, word] { said += word; };
  }

  Time time;
  Tasks tasks;
  std::string said;
};

TEST_F(TimedTest, DueStepsRunInOrderAndPassOnWhatTimeIsLeft) {
  // Waits count from the first frame, which says a. The second is 0.1 later and passes b at 0.03,
  // c at 0.08 and x at 0.05 and 0.1. The last x is due at 0.15 and d at 0.23, hence the third and
  // fourth frames.
  EXPECT_EQ(Run(0.1f, 4,
                [&] {
                  Sequence()
                      .Call(Owner(), Say("a"))
                      .Wait(0.03f)
                      .Call(Owner(), Say("b"))
                      .Wait(0.05f)
                      .Call(Owner(), Say("c"))
                      .Wait(0.15f)
                      .Call(Owner(), Say("d"));
                  Sequence().Wait(0.05f).Call(Owner(), Say("x")).Repeat(3);
                }),
            "a.bcxx.x.d.");
  // A sum of frames is due when it should be, whatever the rounding.
  Sequence().Wait(1).Call(Owner(), Say("!"));
  Run(0.02f, 49);
  EXPECT_EQ(Run(0.02f, 1), "!.");
}

TEST_F(TimedTest, TweensStartFromTheValueOfThatMoment) {
  float x = 1, y = 0;
  const auto tween = [](float& value, float goal, float seconds) {
    return [&value, goal, seconds](Sequence& row) -> Sequence& {
      return row.Tween(
          Owner(), goal, seconds, [&value] { return value; }, [&value](float v) { value = v; }, Ease::Linear);
    };
  };
  Sequence row;
  tween(x, 3, 0.2f)(row.Wait(0.1f));
  tween(y, 10, 0.1f)(row.Together()).Call(Owner(), Say("end"));
  // Set after the row was built but before its tween begins, so x runs from 2 to 3 and is 2.5
  // halfway. The call waits for the longer tween, until 0.3.
  x = 2;
  Run(0.1f, 1);
  EXPECT_EQ(x, 2);
  Run(0.1f, 1);
  EXPECT_NEAR(x, 2.5f, 1e-3);
  EXPECT_EQ(y, 10);
  EXPECT_TRUE(row.IsRunning());
  EXPECT_EQ(Run(0.1f, 2), "end..");
  EXPECT_EQ(x, 3);
  EXPECT_FALSE(row.IsRunning());
}

TEST_F(TimedTest, AllCanBeKilledFromInsideOne) {
  for (int i = 0; i < 3; ++i) Sequence().Call(Owner(), Say("a")).Wait(0.05f).Call(Owner(), Say("never"));
  Sequence killer;
  killer.Call(Owner(), [&] {
    // This also ends the row it is called from and the later one whose turn has not come. A row
    // begun after the kill survives, but runs in the next frame.
    Sequence::KillAll();
    Sequence().Call(Owner(), Say("new"));
  });
  killer.Call(Owner(), Say("never"));
  Sequence().Call(Owner(), Say("never"));
  EXPECT_EQ(Run(0.02f, 10), "aaa.new.........");
}

TEST_F(TimedTest, AStepOutlivesNeitherItsOwnerNorItsError) {
  auto record = std::make_shared<int>(1);
  // A dead owner costs its own step and an exception ends its own step; the row goes on within the
  // same frame.
  Sequence()
      .Wait(0.1f)
      .Call(record, Say("never"))
      .Call([] { throw std::runtime_error("as meant"); })
      .Call(Owner(), Say("on"));
  record = nullptr;
  EXPECT_EQ(Run(0.1f, 2), "on..");
}

TEST_F(TimedTest, RealTimeIgnoresTheScale) {
  time.SetScale(5);
  Sequence().Wait(0.3f).Call(Owner(), Say("real")).InRealTime();
  Sequence().Wait(0.3f).Call(Owner(), Say("scaled"));
  EXPECT_EQ(Run(0.1f, 3), "scaled..real.");
}

TEST_F(TimedTest, WorkComesBackInALaterFrameAlsoWithoutAnotherThread) {
  for (const int workers : {0, 2}) {
    Tasks own(workers);
    // Otherwise the frame that brings a result would depend on how fast the threads are.
    own.SetWaiting(true);
    std::string heard;
    const auto main = std::this_thread::get_id();
    auto owner = std::make_shared<int>(1);
    for (const char* word : {"a", "b"})
      own.Run(
          Owner(),
          [&, main] {
            EXPECT_EQ(std::this_thread::get_id() == main, workers == 0);
            throw 1;
          },
          [&, word] {
            heard += word;
            own.Run(
                Owner(), [] {}, [&] { heard += "+"; });
          });
    own.Run(
        owner, [] {}, [&] { heard += "never"; });
    owner = nullptr;
    for (int i = 0; i < 4; ++i) {
      // The first call brings nothing, even without workers; the second brings a and b although
      // their work threw, and the third what those two began.
      own.Deliver();
      heard += '.';
    }
    EXPECT_EQ(heard, ".ab.++..") << workers;
  }
}

// The two references are used across frames and must outlive the routine. The name is a copy,
// because the caller's string is gone after the first wait.
Routine Tale(std::string& said, const bool& isReady, std::string name) {
  said += name + "1";
  co_await Frames(1);
  said += "2";
  co_await Seconds(0.2f);
  said += "3";
  co_await Until([&isReady] { return isReady; });
  said += "4";
  co_await EndOfFrame();
  said += "5";
  throw std::runtime_error("as meant");
}

TEST_F(TimedTest, RoutinesTakeTheirTimeAndStopWithTheirOwner) {
  bool isReady = false;
  auto owner = std::make_shared<int>(1);
  EXPECT_EQ(Run(0.1f, 1, [&] { Routines::Start(owner, Tale(said, isReady, "a")); }), "a1.");
  EXPECT_EQ(Run(0.1f, 4), "2..3..");
  isReady = true;
  // 4 and 5 share a frame, since the wait for its end is over before the dot is written. The
  // exception then ends the routine quietly.
  EXPECT_EQ(Run(0.1f, 2), "45..");
  // A routine runs up to its first wait at once, so b1 is said before the owner goes.
  Routines::Start(owner, Tale(said, isReady, "b"));
  owner = nullptr;
  EXPECT_EQ(Run(0.1f, 2), "b1..");
  Routines::Start(Owner(), Tale(said, isReady, "c"));
  // Killing the sequences stops routines too, so c does not reach its 2.
  Sequence().Call(Sequence::KillAll);
  EXPECT_EQ(Run(0.1f, 2), "c1..");
}

}  // namespace
}  // namespace seaside
