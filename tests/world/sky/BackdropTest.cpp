#include "engine/draw/Camera.h"
#include "engine/scene/Layers.h"
#include "engine/scene/World.h"
#include "world/sky/Backdrop.h"

#include <gtest/gtest.h>

namespace seaside {
namespace {

// The sky stays in view, a hill falls behind, and what stands still does so, however often the camera comes
// and goes.
TEST(BackdropTest, LayersGoAlongWithTheCamera) {
  Layers::Load();
  World world;
  const Ref<Camera> camera = world.Create("camera")->Add<Camera>();
  const Ref<Object> backdrop = world.Create("backdrop");
  backdrop->SetPosition(Vec2{10, 2});
  const auto layer = [&](Vec2 follows) {
    const Ref<Object> object = world.Create("layer", backdrop);
    object->SetLocalPosition({1, 0.5f, 0});
    object->Add<FarSight>([&](FarSight& layer) { layer.follows = follows; });
    return object;
  };
  const Ref<Object> sky = layer({1, 1}), hill = layer({0.5f, 0.25f}), wall = layer({0, 0});
  backdrop->Add<Backdrop>();

  for (const Vec2 eye : {Vec2{10, 2}, Vec2{14, 4}, Vec2{-6, 2}, Vec2{10, 2}}) {
    camera->Host().SetPosition(eye);
    world.RunLateFrame();
    camera->onDraw();
    const Vec2 way = eye - Vec2{10, 2};
    EXPECT_EQ(Vec2(sky->Position()), (Vec2{11, 2.5f} + way));
    EXPECT_EQ(Vec2(hill->Position()), (Vec2{11 + way.x / 2, 2.5f + way.y / 4}));
    EXPECT_EQ(Vec2(wall->Position()), (Vec2{11, 2.5f}));
  }
}

}  // namespace
}  // namespace seaside
