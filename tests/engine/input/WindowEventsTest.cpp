/*
 * Hands made-up SDL events to WindowEvents and checks what arrives in Input. Touch, Press, Write,
 * Compose and Pull each build one event for a window of 200 x 100. Text and stick are settled only
 * when the frame ends, so those tests call events.EndFrame before they look and input.EndFrame
 * after.
 */
#include "engine/input/Input.h"
#include "engine/input/WindowEvents.h"
#include "engine/time/Time.h"

#include <SDL2/SDL.h>
#include <gtest/gtest.h>

namespace seaside {
namespace {

class WindowEventsTest : public testing::Test {
 protected:
  // SDL gives fingers as shares of the window with y going down, while Input counts pixels with y
  // going up: 0.25, 0.25 becomes 50, 75.
  void Touch(uint32_t type, SDL_FingerID finger, Vec2 share) {
    SDL_Event event{};
    event.type = type;
    event.tfinger.fingerId = finger;
    event.tfinger.x = share.x;
    event.tfinger.y = share.y;
    events.Hear(event, {200, 100});
  }
  void Press(SDL_Scancode key) {
    SDL_Event event{};
    event.type = SDL_KEYDOWN;
    event.key.keysym.scancode = key;
    events.Hear(event, {200, 100});
  }
  void Write(const char* text) {
    SDL_Event event{};
    event.type = SDL_TEXTINPUT;
    // The event holds a fixed array, so a longer text would be cut to fit, with its end mark.
    SDL_strlcpy(event.text.text, text, sizeof event.text.text);
    events.Hear(event, {200, 100});
  }
  void Compose(const char* text) {
    SDL_Event event{};
    event.type = SDL_TEXTEDITING;
    SDL_strlcpy(event.edit.text, text, sizeof event.edit.text);
    events.Hear(event, {200, 100});
  }
  void Pull(uint8_t axis, int16_t value) {
    SDL_Event event{};
    event.type = SDL_CONTROLLERAXISMOTION;
    event.caxis.axis = axis;
    event.caxis.value = value;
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
  // Finger 8 stays an additional one after the pointer finger is lifted, so a drag does not jump
  // to it. Finger 9 comes down when there is no pointer and becomes it, which is why nothing is
  // left once 8 goes up.
  Touch(SDL_FINGERUP, 7, {0.5f, 0.5f});
  Touch(SDL_FINGERMOTION, 8, {0.5f, 0.25f});
  EXPECT_EQ(more(), "8 at 100,75;");
  Touch(SDL_FINGERDOWN, 9, {0.5f, 0.5f});
  Touch(SDL_FINGERUP, 8, {0.5f, 0.25f});
  EXPECT_EQ(more(), "");
  input.SetKeepsPointer(false);
  // The pointer may now be taken over: 10 becomes the pointer, and 9 moves to the others though it
  // came first.
  Touch(SDL_FINGERDOWN, 10, {0.25f, 0.5f});
  Touch(SDL_FINGERMOTION, 9, {0.75f, 0.5f});
  EXPECT_EQ(more(), "9 at 150,50;");
}

// Input methods hand a word over after the key that has ended it, and say before, after or never that nothing
// is being composed any more.
TEST_F(WindowEventsTest, AComposedWordIsWrittenOnceAndBeforeTheKeyThatEndsIt) {
  // Sign is what the key itself writes, word is what the input method hands over, and left is what
  // is still being composed. F5 ends nothing, so its word is empty and "ni" stays.
  const struct {
    const char* composed;
    SDL_Scancode key;
    const char *sign, *word, *typed, *left;
  } cases[] = {
      {"한", SDL_SCANCODE_SPACE, " ", "한", "한 ", ""}, {"한", SDL_SCANCODE_LCTRL, "", "한", "한", ""},
      {"ni", SDL_SCANCODE_KP_1, "1", "你", "你1", ""},  {"ni", SDL_SCANCODE_F5, "", "", "", "ni"},
      {"ni", SDL_SCANCODE_LSHIFT, "", "ni", "ni", ""},
  };
  enum { BEFORE, AFTER, NEVER };
  for (const auto& c : cases)
    for (const int said : {BEFORE, AFTER, NEVER})
      for (const bool isSlow : {false, true}) {  // all within one frame
        SCOPED_TRACE(SDL_GetScancodeName(c.key) + std::to_string(said) + (isSlow ? ", slow" : ""));
        // Normally the composing was seen in an earlier frame. In the slow runs it is heard only
        // after the key and its sign, and the word must still come out in front: "한 " and not "
        // 한".
        if (!isSlow) {
          Compose(c.composed);
          events.EndFrame();
          input.EndFrame();
        }
        // SDL keeps the modifiers outside the event, so they are set by hand, and cleared after
        // the loop for the tests that follow.
        SDL_SetModState(c.key == SDL_SCANCODE_LCTRL ? KMOD_CTRL : KMOD_NONE);
        Press(c.key);
        if (*c.sign) Write(c.sign);
        if (isSlow) Compose(c.composed);
        if (*c.word && said == BEFORE) Compose("");
        if (*c.word) Write(c.word);
        if (*c.word && said == AFTER) Compose("");
        events.EndFrame();
        EXPECT_EQ(input.Typed(), c.typed);
        EXPECT_EQ(input.Composed(), c.left);
        // The cast relies on Key having the same numbers as SDL_Scancode.
        EXPECT_TRUE(input.IsDown(static_cast<Key>(c.key)));
        input.EndFrame();
        input.Feed({.kind = InputEvent::Kind::KeyUp, .key = static_cast<Key>(c.key)});
        input.EndFrame();
      }
  SDL_SetModState(KMOD_NONE);

  // Losing the window writes the word at once. The input method may still hand it over later, and
  // the two frames together must hold it just once.
  for (const char* late : {"", "한"}) {
    Compose("한");
    events.EndFrame();
    SDL_Event event{};
    event.type = SDL_WINDOWEVENT;
    event.window.event = SDL_WINDOWEVENT_FOCUS_LOST;
    events.Hear(event, {200, 100});
    std::string typed = input.Typed();
    input.EndFrame();
    Write(late);
    events.EndFrame();
    typed += input.Typed();
    input.EndFrame();
    EXPECT_EQ(typed, "한") << "another window" << late;
  }
}

// Whatever a push passes on its way, it is one step in a list, and to one side.
TEST_F(WindowEventsTest, APushOfTheStickThatIsNotQuiteStraightCountsOnce) {
  std::string seen;
  for (const float share : {0.1f, 0.3f, 0.7f, 1.f, 0.7f, 0.3f, 0.f}) {
    Pull(SDL_CONTROLLER_AXIS_LEFTX, static_cast<int16_t>(share * 10000));
    // At full push this is about 0.95 down and 0.31 to the side. The side must not count, neither
    // on the axis nor as a step in a list.
    Pull(SDL_CONTROLLER_AXIS_LEFTY, static_cast<int16_t>(share * 31000));
    events.EndFrame();
    EXPECT_EQ(input.Axis("Horizontal"), 0) << share;
    for (int side = 0; side < 4; ++side)
      if (input.IsPadDown(Input::kStick + side)) seen += "<>v^"[side];
    input.EndFrame();
  }
  EXPECT_EQ(seen, "v");
  // Both values come within one frame, and the push must not be lost to the zero that follows. SDL
  // counts up as negative, Input as positive.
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
  // These are edges, not states. The trigger goes down between 15000 and 17000 but is let go only
  // somewhere below 15000, so the second 17000 is no new press; after 7000 it is one again.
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
