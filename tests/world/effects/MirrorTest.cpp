/*
 * Checks that a mirror's camera comes and goes with the mirror's being active, and that being seen
 * switches a thing's shown part.
 */
#include "engine/assets/Templates.h"
#include "engine/draw/Camera.h"
#include "engine/draw/Screen.h"
#include "support/TownTest.h"
#include "world/effects/Mirror2DController.h"
#include "world/objects/SeeShowItem.h"

namespace seaside {

namespace {

using MirrorTest = TownTest;

TEST_F(MirrorTest, AMirrorHasACameraOnlyWhileItIsActive) {
  EXPECT_EQ(Mirror2DController::TextureSize({1920, 1080}, 0), (Vec2{1920, 1080}));
  // However far the size is reduced, neither side goes below 16 here.
  EXPECT_EQ(Mirror2DController::TextureSize({20, 20}, 4), (Vec2{16, 16}));
  const Ref<Object> mirror = Templates::instance().Build(
      Json::Parse(R"({"Mirror2DController": {"reflectionLayer": ["People", "Default"]}})"), nullptr, "test");
  RunFrame();
  const Ref<Camera> camera = mirror->GetBelow<Camera>();
  ASSERT_TRUE(camera);
  EXPECT_EQ(camera->GetTarget()->Width(), Screen::instance().Width() / 2);
  // Default is asked for in the record too, but the mirror itself is on that layer.
  EXPECT_EQ(camera->Seen(), Layers::Mask({"People"})) << "not its own layer";
  mirror->SetActive(false);
  // The camera is gone after a frame, and its Ref is then null.
  RunFrame();
  EXPECT_FALSE(camera);
}

TEST_F(MirrorTest, WhatIsOutOfSightIsSwitchedOff) {
  const Ref<Object> thing = Templates::instance().Build(
      Json::Parse(
          R"({"SeeShowItem": {"_startCallSeenCallback": true}, "children": [{"name": "_see_show_obj"}]})"),
      nullptr, "test");
  // The item reports itself unseen at the start, which switches the part off.
  RunFrame();
  SeeShowItem& item = *thing->Get<SeeShowItem>();
  EXPECT_FALSE(item.SeeShowObj()->IsActive());
  item.SetIsSeen(true);
  EXPECT_TRUE(item.SeeShowObj()->IsActive());
}

}  // namespace

}  // namespace seaside
