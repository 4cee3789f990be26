#include "player/NCamera.h"

#include "characters/PlayedGame.h"

namespace seaside {
namespace {

using NCameraTest = PlayedGame;

TEST_F(NCameraTest, FollowsAtOnceOrInItsTimeAndNotEveryStepUp) {
  NCamera& camera = *NCamera::instance;
  const auto stand = [](float x, float y) {
    Hero().Host().SetPosition(Vec2(x, y));
    Hero().Host().Get<Body>()->SetVelocity({});
    Run(0.02f);
  };
  stand(10, -2.6f);
  camera.ForceCamMoveToTarget();
  EXPECT_NEAR(camera.Host().Position().x, 10, 0.1f);
  Run(4);
  const float height = camera.Host().Position().y;
  for (int i = 0; i < 50; ++i) stand(10, -0.9f);  // a low step
  EXPECT_EQ(camera.Host().Position().y, height);
  for (int i = 0; i < 100; ++i) stand(13, 0);  // two seconds up there
  EXPECT_GT(camera.Host().Position().y, height + 1.5f);
  EXPECT_NEAR(camera.Host().Position().x, 12.6f, 0.2f);
}

}  // namespace
}  // namespace seaside
