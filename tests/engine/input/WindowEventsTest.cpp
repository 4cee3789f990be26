#include "engine/input/Input.h"
#include "engine/input/WindowEvents.h"
#include "engine/time/Time.h"

#include <SDL2/SDL.h>
#include <gtest/gtest.h>

namespace seaside {
namespace {

class WindowEventsTest : public testing::Test {
 protected:
  WindowEventsTest() {
    SDL_SetHint(SDL_HINT_VIDEODRIVER, "dummy");  // SDL only counts fingers while there is a display
    SDL_InitSubSystem(SDL_INIT_VIDEO);
  }
  ~WindowEventsTest() override { SDL_QuitSubSystem(SDL_INIT_VIDEO); }

  void Touch(uint32_t type, SDL_FingerID finger, Vec2 share) {
    SDL_Event event{};
    event.tfinger = {.type = type, .fingerId = finger, .x = share.x, .y = share.y};
    events.Hear(event, {200, 100});
  }
  void Pull(uint8_t axis, int16_t value) {
    SDL_Event event{};
    event.caxis = {.type = SDL_CONTROLLERAXISMOTION, .axis = axis, .value = value};
    events.Hear(event, {200, 100});
  }

  Time time;
  Input input;
  WindowEvents events{nullptr};
};

// The next one takes its place after it has been lifted, or if it drags nothing.
TEST_F(WindowEventsTest, TheFirstFingerIsThePointerAndOthersAreMore) {
  const auto more = [&] {
    std::string seen;
    for (const Input::Finger& finger : input.MoreFingers())
      seen += std::to_string(finger.id) + " at " + std::to_string(static_cast<int>(finger.at.x)) + "," +
              std::to_string(static_cast<int>(finger.at.y)) + ";";
    return seen;
  };
  Touch(SDL_FINGERDOWN, 7, {0.5f, 0.5f});
  EXPECT_EQ(more(), "");
  input.SetKeepsPointer(true);
  Touch(SDL_FINGERDOWN, 8, {0.25f, 0.25f});
  Touch(SDL_FINGERMOTION, 7, {0.75f, 0.5f});
  EXPECT_EQ(more(), "8 at 50,75;");
  Touch(SDL_FINGERUP, 7, {0.5f, 0.5f});
  Touch(SDL_FINGERMOTION, 8, {0.5f, 0.25f});
  EXPECT_EQ(more(), "8 at 100,75;");
  Touch(SDL_FINGERDOWN, 9, {0.5f, 0.5f});
  Touch(SDL_FINGERUP, 8, {0.5f, 0.25f});
  EXPECT_EQ(more(), "");
  input.SetKeepsPointer(false);
  Touch(SDL_FINGERDOWN, 10, {0.25f, 0.5f});
  Touch(SDL_FINGERMOTION, 9, {0.75f, 0.5f});
  EXPECT_EQ(more(), "9 at 150,50;");
}

// Whatever a push passes on its way, it is one step in a list, and to one side.
TEST_F(WindowEventsTest, APushOfTheStickThatIsNotQuiteStraightCountsOnce) {
  std::string seen;
  for (const float share : {0.1f, 0.3f, 0.7f, 1.f, 0.7f, 0.3f, 0.f}) {
    Pull(SDL_CONTROLLER_AXIS_LEFTX, static_cast<int16_t>(share * 10000));
    Pull(SDL_CONTROLLER_AXIS_LEFTY, static_cast<int16_t>(share * 31000));
    events.EndFrame();
    EXPECT_EQ(input.Axis("Horizontal"), 0) << share;
    for (int side = 0; side < 4; ++side)
      if (input.IsPadDown(Input::kStick + side)) seen += "<>v^"[side];
    input.EndFrame();
  }
  EXPECT_EQ(seen, "v");
  for (const int16_t value : {-32767, 0}) Pull(SDL_CONTROLLER_AXIS_LEFTY, value);
  events.EndFrame();
  EXPECT_TRUE(input.IsAxisDown("Vertical"));
  EXPECT_GT(input.Axis("Vertical"), 0) << "there and back within a frame";
  input.EndFrame();
  for (const int16_t value : {9000, 32767}) {
    Pull(SDL_CONTROLLER_AXIS_LEFTX, value);
    events.EndFrame();
    input.EndFrame();
  }
  EXPECT_EQ(input.Axis("Horizontal"), 1) << "quickly to its end";
}

TEST_F(WindowEventsTest, ATriggerIsAButtonThatDoesNotFlutter) {
  const struct {
    int16_t value;
    bool isDown;
  } cases[] = {{15000, false}, {17000, true}, {15000, false}, {17000, false}, {7000, false}, {17000, true}};
  for (const auto& c : cases) {
    SCOPED_TRACE(c.value);
    Pull(SDL_CONTROLLER_AXIS_TRIGGERRIGHT, c.value);
    EXPECT_EQ(input.IsPadDown(31), c.isDown);
    EXPECT_FALSE(input.IsPadDown(30));
    input.EndFrame();
  }
}

}  // namespace
}  // namespace seaside
