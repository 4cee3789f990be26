/*
 * Puts the hero somewhere, lets game time pass and reads how the camera's object and Size have
 * answered. The tests call ForceCamMoveToTarget before they measure, so that they start from a
 * camera already on the hero and not from a chase left over from before.
 */
#include "engine/draw/Camera.h"
#include "player/NCamera.h"
#include "support/PlayedGame.h"
#include "world/BaseSceneManager.h"

namespace seaside {
namespace {

class NCameraTest : public PlayedGame {
 protected:
  static NCamera& Cam() { return *NCamera::instance; }
  static Vec3 At() { return Cam().Host().Position(); }
  static float Size() { return Cam().Host().Get<Camera>()->Size(); }
  // Held there for so many steps.
  static void Stand(float x, float y, int steps = 1) {
    // Place and velocity are set again before each 0.02 s step, or the hero would gather speed and
    // fall where there is no ground.
    while (steps-- > 0) {
      Hero().Host().SetPosition(Vec2(x, y));
      Hero().Host().Get<Body>()->SetVelocity({});
      Run(0.02f);
    }
  }
};

TEST_F(NCameraTest, FollowsAtOnceOrInItsTimeAndNotEveryStepUp) {
  Stand(10, -2.6f);
  Cam().ForceCamMoveToTarget();
  EXPECT_NEAR(At().x, 10, 0.1f);
  Run(4);
  const float height = At().y;
  Stand(10, -0.9f, 50);  // a low step
  EXPECT_EQ(At().y, height);
  // From -2.6 to 0.4 is 3 up, against 1.7 for the step before, which must not move the camera's
  // height at all.
  Stand(13, 0.4f, 100);  // two seconds up there
  EXPECT_GT(At().y, height + 1.5f);
  EXPECT_NEAR(At().x, 12.6f, 0.2f);
}

TEST_F(NCameraTest, IsBackInItsPlaceAfterAJumpOnArrival) {
  Stand(10, -2.6f, 10);
  Cam().ForceCamMoveToTarget();
  Run(0.2f);
  const float height = At().y;
  Hero().Jump();
  Run(0.5f);
  EXPECT_GT(At().y, height + 0.2f);
  Run(5);
  EXPECT_NEAR(At().y, height, 0.15f);
}

TEST_F(NCameraTest, MovesEvenlyHoweverStepsAndFramesFall) {
  Stand(0, -2.6f);
  Cam().ForceCamMoveToTarget();
  Hero().Host().SetPosition(Vec2(8, -2.6f));
  for (int i = 0; i < 12; ++i) RunFrame(1 / 144.f);
  float least = 1, most = 0;
  for (int i = 0; i < 60; ++i) {
    const float before = At().x;
    RunFrame(1 / 144.f);
    least = std::min(least, At().x - before);
    most = std::max(most, At().x - before);
  }
  // A camera moved only in steps longer than a frame would stand still in some frames, making
  // least 0.
  EXPECT_GT(least, most * 0.5f);
}

TEST_F(NCameraTest, LooksCloserForAWhile) {
  Stand(10, -2.6f);
  Cam().ForceCamMoveToTarget();
  const float size = Size();
  Cam().BeginFocus(Vec3(14, -2.6f), 1.5f);
  Cam().BeginFocus(Vec3(-20, 0), 9);  // only one at a time
  Run(6);
  EXPECT_NEAR(At().x, 14, 0.1f);
  EXPECT_NEAR(Size(), 1.5f, 0.05f);
  Cam().EndFocus();
  Cam().EndFocus();
  Run(6);
  EXPECT_NEAR(At().x, 10, 0.1f);
  EXPECT_NEAR(Size(), size, 0.05f);
  // Three times the size is asked for, but a focus may not widen the view beyond what it was.
  Cam().BeginFocus(Vec3(10, -2.6f), size * 3);
  EXPECT_LE(Cam()._targetOrthSize, size);
}

TEST_F(NCameraTest, ShakesForAsLongAsItIsToldAndIsStillAgain) {
  Stand(10, -2.6f);
  Cam().ForceCamMoveToTarget();
  Run(1);
  const Vec3 still = At();
  Cam().PlayShake(0.2f, 0.2f);
  float most = 0;
  for (int i = 0; i < 10; ++i) {
    Run(0.02f);
    most = std::max(most, Length(At() - still));
  }
  EXPECT_GT(most, 0.02f);
  EXPECT_LT(most, 0.25f);
  // Ten steps of 0.02 s used up the 0.2 s; this lets it settle.
  Run(0.06f);
  EXPECT_FALSE(Cam().IsInShake());
  EXPECT_NEAR(At().y, still.y, 0.001f);
}

}  // namespace
}  // namespace seaside
