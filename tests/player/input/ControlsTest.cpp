/*
 * Feeds keys, fingers and a pointer into Input and checks which axes come out. Keys are asked for
 * through InputAxisManager, the controls on the screen through PhoneTouchManager, where a finger
 * is known by the number in button. Frames run between feeding and checking, so that the event is
 * taken in.
 */
#include "core/TotalGameManager.h"
#include "engine/ui/Ui.h"
#include "player/input/InputAxisManager.h"
#include "player/input/PhoneTouchManager.h"
#include "player/input/TouchControl.h"
#include "support/PlayedGame.h"
#include "ui/UIManager.h"
#include "ui/widgets/KeyCap.h"

namespace seaside {
namespace {

class ControlsTest : public PlayedGame {
 protected:
  using Kind = InputEvent::Kind;
  static PhoneTouchManager& Touch() { return *PhoneTouchManager::instance; }
  static void Feed(InputEvent event) { Input::instance().Feed(event); }
  static Ref<Object> Find(const char* name) { return Touch().Host().FindBelow(name); }
  static Vec2 On(const char* control) { return Ui::instance().ScreenPoint(*Find(control)); }
};

// One letter a frame: d, u the key goes down or up; o, c a small dialog opens or closes; + and - whether the
// axis fires; 1 and 0 the same for whoever wants the press for itself.
TEST_F(ControlsTest, AnAxisFiresOnceAPress) {
  struct Case {
    const char *axis, *script;
  };
  TotalGameManager::instance->SetIsInWaitToStartGame(true);  // the player doesn't ask, too
  // Jump fires at the first ask of a press, SpeedUp at each ask while held, unless the press is
  // wanted for oneself: then once. Interact is deaf to the press made just after a dialog opens,
  // even once that has closed, as in odc--, and hears the next one.
  for (const Case& each : {Case{"Jump", "-d+---u-d+-"}, Case{"SpeedUp", "-d+++u-"},
                           Case{"SpeedUp", "d100u0d1"}, Case{"Interact", "od--ud+uc--d+-"},
                           Case{"Interact", "odc--ud+"}, Case{"Cancel", "do-c-u-d1"}, Case{"Swim", "-"}}) {
    const std::string_view axis = each.axis;
    std::string heard;
    for (const char* step = each.script; *step; ++step) {
      if (*step == 'd' || *step == 'u') Hold(each.axis, *step == 'd');
      if (*step == 'o') UIManager::instance->ShowPanel("NumberSetPanel");
      if (*step == 'c') UIManager::instance->HidePanel("NumberSetPanel");
      // Letters take a frame and signs take none, so the signs after a letter ask within one
      // frame: in d+--- the first ask uses up the press for the others.
      if (std::string_view("ducoo").find(*step) != std::string_view::npos) {
        heard += *step;
        Run(0.02f);
      } else if (*step == '+' || *step == '-') {
        heard += InputAxisManager::instance->GetAxis(axis, false) ? '+' : '-';
      } else {
        heard += InputAxisManager::instance->GetAxis(axis, true) ? '1' : '0';
      }
    }
    EXPECT_EQ(heard, each.script) << each.axis;
    if (axis != "Swim") Hold(each.axis, 0);
    Run(0.04f);
  }
}

TEST_F(ControlsTest, OneFingerWalksWhileAnotherJumps) {
  const Vec2 stick = On("_joystick_main"), jump = On("_btn_jump");
  const float x = At().x;
  Feed({.kind = Kind::FingerDown, .button = 3, .position = stick});
  Run(0.02f);
  // The finger has to go down on the stick first; 200 to the right is then enough for a full 1.
  Feed({.kind = Kind::FingerMove, .button = 3, .position = stick + Vec2{200, 0}});
  Run(0.5f);
  EXPECT_EQ(Touch().GetAxisValX(), 1);
  EXPECT_FALSE(KeyCap::AreShown());
  EXPECT_GT(At().x, x + 0.3f);
  Feed({.kind = Kind::FingerDown, .button = 7, .position = jump});
  Run(0.3f);
  EXPECT_TRUE(Man().IsInJump());
  EXPECT_EQ(Touch().GetAxisVal("Jump"), 1);
  EXPECT_TRUE(Find("_btn_jump")->Child("_obj_rim")->IsActive());

  const Vec2 shoe = On("_btn_speedUp");
  Feed({.kind = Kind::FingerDown, .button = 8, .position = shoe});
  Run(0.3f);

  Hero().AddLockPlayerInput();  // all is let go of; the thumbs walk and run on
  Hero().AddLockPlayerInput();
  Hero().RemoveLockPlayerInput();
  // Two locks less one leave one, so the controls stay hidden.
  EXPECT_FALSE(Find("_btn_jump")->IsActive());
  Hero().RemoveLockPlayerInput();
  Run(0.04f);
  EXPECT_TRUE(Find("_btn_jump")->IsActive());
  // Finger 7 is still down, but a jump needs a new press, while the stick and the shoe go on from
  // fingers 3 and 8.
  EXPECT_EQ(Touch().GetAxisVal("Jump"), 0);
  EXPECT_EQ(Touch().GetAxisValX(), 1);
  EXPECT_EQ(Touch().GetAxisVal("SpeedUp"), 1);
  Feed({.kind = Kind::FingerUp, .button = 8, .position = shoe});
  Run(0.04f);
  EXPECT_EQ(Touch().GetAxisVal("SpeedUp"), 0);
}

TEST_F(ControlsTest, OnePointerIsEnoughToRun) {
  Press("Horizontal");  // the keys hide the controls
  const Vec2 shoe = On("_btn_speedUp");
  // Gives the value while the pointer is down and the one shortly after it is lifted.
  const auto press = [&](float seconds) {
    Feed({.kind = Kind::PointerMove, .position = shoe});
    Feed({.kind = Kind::PointerDown, .position = shoe});
    Run(seconds);
    const float held = Touch().GetAxisVal("SpeedUp");
    Feed({.kind = Kind::PointerUp, .position = shoe});
    Run(0.04f);
    return std::pair(held, Touch().GetAxisVal("SpeedUp"));
  };
  // A short press leaves running on and the next one ends it; held for 0.5 s it runs just until
  // the pointer is lifted.
  EXPECT_EQ(press(0.1f), std::pair(1.f, 1.f)) << "a tap";
  EXPECT_EQ(press(0.1f), std::pair(1.f, 0.f)) << "another tap";
  EXPECT_EQ(press(0.5f), std::pair(1.f, 0.f));
}

TEST_F(ControlsTest, FurnishingHasControlsOfItsOwn) {
  Touch().SetIsInPlaceItemMode(true);
  EXPECT_FALSE(Find("_btn_jump")->IsActive());
  Hold("Jump", 1);
  Hold("Mirror", 1);
  Run(0.02f);
  EXPECT_EQ(Touch().GetAxisVal("Jump"), 0);
  EXPECT_EQ(Touch().GetAxisVal("Mirror"), 1);
  Touch().SetIsInPlaceItemMode(false);
  // No frame runs in between: leaving the mode ends Mirror at once, though its key is still held.
  EXPECT_EQ(Touch().GetAxisVal("Mirror"), 0);
  EXPECT_TRUE(Find("_btn_jump")->IsActive());
}

}  // namespace
}  // namespace seaside
