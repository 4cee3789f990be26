/*
 * Feeds events straight into Input and checks what game code sees of them. Frames and fixed steps
 * each read the same presses at their own pace, so Frame plays both and writes down what every
 * look has shown. Other tests cover rests, the place of a click, axes with several sources, and
 * the names of keys on the device last used.
 */
#include "engine/input/Input.h"
#include "engine/time/Time.h"

#include <gtest/gtest.h>

namespace seaside {
namespace {

using Kind = InputEvent::Kind;

class InputTest : public testing::Test {
 protected:
  // One frame with so many fixed steps, and what each sees of Space: v down, ^ up, = held, - nothing. Steps
  // come first, the frame after "|".
  std::string Frame(int steps) {
    std::string seen;
    const auto look = [&] {
      // Down and up are asked before held, so that a fresh press shows as v even if the key counts
      // as held already.
      seen += input.IsDown(Key::Space)   ? 'v'
              : input.IsUp(Key::Space)   ? '^'
              : input.IsHeld(Key::Space) ? '='
                                         : '-';
      EXPECT_EQ(input.IsAxisDown("Jump"), input.IsDown(Key::Space));
      EXPECT_EQ(input.Axis("Jump"), input.IsHeld(Key::Space) ? 1 : 0);
    };
    time.BeginFrame(1 / 60.f);
    for (int i = 0; i < steps; ++i) {
      time.BeginStep();
      look();
      // Ends the step for the input while the time is still inside it; the frame's own look comes
      // after the last step is closed.
      input.EndStep();
      time.EndStep();
    }
    seen += '|';
    look();
    input.EndFrame();
    return seen;
  }
  void Press(Key key) { input.Feed({.kind = Kind::KeyDown, .key = key}); }
  void Release(Key key) { input.Feed({.kind = Kind::KeyUp, .key = key}); }

  Time time;
  Input input;
};

TEST_F(InputTest, WhatComesWithoutAPressRestsLonger) {
  // Measures a rest by moving the time on in twentieths of a second until it is over. Equal rests
  // give exactly equal sums, since the same additions are repeated.
  const auto rest = [&](const InputEvent& event) {
    input.Feed(event);
    input.Rest();
    float seconds = 0;
    for (; input.IsResting(); seconds += 0.05f) time.BeginFrame(0.05f);
    return seconds;
  };
  const float unexpected = rest({.kind = Kind::PointerMove});
  for (const InputEvent& press : {InputEvent{.kind = Kind::KeyDown, .key = Key::E},
                                  {.kind = Kind::PointerDown},
                                  {.kind = Kind::PointerUp},
                                  {.kind = Kind::FingerDown, .button = 2},
                                  {.kind = Kind::PadStick, .position = {0.5f, 0}}})
    EXPECT_LT(rest(press), unexpected);
  // Relies on the stick being the last in the list above: it is still pushed to 0.5, so going on
  // to 0.6 is no new press.
  EXPECT_EQ(rest({.kind = Kind::PadStick, .position = {0.6f, 0}}), unexpected) << "still walking";
}

TEST_F(InputTest, EveryEdgeIsSeenOnceByFramesAndOnceBySteps) {
  struct Case {
    std::string fed;  // before each frame: v, ^, both, or - for nothing; frames are set apart by blanks
    std::vector<int> steps;  // of each frame
    std::string seen;
  };
  // In the second case no step runs until the third frame. That step still sees v, though the
  // frame itself is already at =. In the fifth, three steps take v, ^ and v within the first frame
  // while the frame takes one v, so the last ^ reaches the frames only in the fourth.
  const Case cases[] = {
      {"v - ^ -", {1, 1, 1, 1}, "v|v =|= ^|^ -|-"},
      {"v - - ^ -", {0, 0, 1, 0, 1}, "|v |= v|= |^ ^|-"},
      {"v ^ -", {10, 10, 1}, "v=========|v ^---------|^ -|-"},
      {"v^ - - -", {0, 0, 1, 3}, "|v |^ v|- ^--|-"},     // a tap within one frame
      {"v^v^ - - -", {3, 0, 1, 1}, "v^v|v |^ ^|v -|^"},  // two of them
      {"vvv v ^^ -", {1, 1, 1, 1}, "v|v =|= ^|^ -|-"},   // keys repeat
  };
  for (const Case& c : cases) {
    std::string seen;
    size_t at = 0;
    for (const int steps : c.steps) {
      for (; at < c.fed.size() && c.fed[at] != ' '; ++at) {
        if (c.fed[at] == 'v') Press(Key::Space);
        if (c.fed[at] == '^') Release(Key::Space);
      }
      // Skips the blank. After the last group this runs past the end, which the size check in the
      // loop allows for.
      ++at;
      seen += (seen.empty() ? "" : " ") + Frame(steps);
    }
    EXPECT_EQ(seen, c.seen) << c.fed;
    // Uses up what is left, so that the next case starts with nothing pending.
    Frame(1);
  }
}

TEST_F(InputTest, AQuickClickHappensWhereItWasMade) {
  input.Feed({.kind = Kind::PointerMove, .position = {10, 10}});
  input.Feed({.kind = Kind::PointerDown, .position = {20, 20}});
  input.Feed({.kind = Kind::PointerMove, .position = {300, 20}});
  input.Feed({.kind = Kind::PointerUp, .position = {310, 20}});
  // Press and release came in one frame, so the release has to wait for the next. The pointer
  // waits with it: it stays at 20, 20 for the press, although it has already been moved to 310.
  EXPECT_TRUE(input.IsButtonDown(0));
  EXPECT_EQ(input.Pointer(), Vec2(20, 20));
  input.EndFrame();
  EXPECT_TRUE(input.IsButtonUp(0));
  EXPECT_EQ(input.Pointer(), Vec2(310, 20));
}

TEST_F(InputTest, AxesComeFromKeysStickAndScreenAndLetGoWithTheWindow) {
  Press(Key::A);
  EXPECT_EQ(input.Axis("Horizontal"), -1);
  input.EndFrame();
  Press(Key::Right);
  // A is still held, so left and right cancel out.
  EXPECT_EQ(input.Axis("Horizontal"), 0);
  input.EndFrame();
  input.Feed({.kind = Kind::FocusLost});
  // Losing the window counts as letting go of the keys, with a proper up edge; otherwise A would
  // stay down, as its release goes elsewhere.
  EXPECT_TRUE(input.IsUp(Key::A));
  EXPECT_FALSE(input.IsHeld(Key::Right));
  input.EndFrame();
  input.Feed({.kind = Kind::PadStick, .position = {-0.5f, 0.1f}});
  EXPECT_EQ(input.Axis("Horizontal"), -0.5f);
  EXPECT_EQ(input.Axis("Vertical"), 0) << "a thumb slips";
  input.HoldAxis("Horizontal", 0.25f);  // somebody has looked: it shows in the next frame
  EXPECT_EQ(input.Axis("Horizontal"), -0.5f);
  input.EndFrame();
  EXPECT_EQ(input.Axis("Horizontal"), 0.25f);
  // Zero gives the axis back. The stick has been at -0.5 all along and shows again without a new
  // event.
  input.HoldAxis("Horizontal", 0);
  input.EndFrame();
  EXPECT_EQ(input.Axis("Horizontal"), -0.5f);
}

TEST_F(InputTest, NamesWhatToPressOnTheDeviceInUse) {
  const auto names = [&] { return input.KeyFor("Interact") + " " + input.KeyFor("SpeedUp"); };
  EXPECT_EQ(names(), "E Shift");
  input.Feed({.kind = Kind::PadDown, .button = 11});
  EXPECT_EQ(names(), "Y RB");
  EXPECT_EQ(input.KeyFor("Save"), "") << "no button";
  Press(Key::A);
  EXPECT_EQ(names(), "E Shift");
  input.Feed({.kind = Kind::PadDown, .button = 11});
  // An amount marks a click that does not come from the mouse, so the pad stays in use. The next
  // one has none and switches back to the keyboard names.
  input.Feed({.kind = Kind::PointerDown, .amount = 1});
  EXPECT_EQ(names(), "Y RB") << "the right stick clicks";
  input.Feed({.kind = Kind::PointerDown});
  EXPECT_EQ(names(), "E Shift");
  input.Feed({.kind = Kind::FingerDown});
  EXPECT_EQ(input.InUse(), Input::Device::Fingers);
}

}  // namespace
}  // namespace seaside
