/*
 * Checks the geometry of grounds, waters, landmarks and cameras without the running town. The
 * fixture gives each test a fresh World, Add fills a part from a JSON record, and the answers are
 * compared with numbers worked out by hand. Records are relative to their object while the answers
 * are in the world, so an object's position has to be added in.
 */
#include "engine/base/Random.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"
#include "engine/scene/Fields.h"
#include "engine/scene/World.h"
#include "world/AILandMark.h"
#include "world/BaseScene.h"
#include "world/GroundActiveSpace.h"
#include "world/WaterActiveSpace.h"

#include <gtest/gtest.h>

namespace seaside {
namespace {

class SpacesTest : public testing::Test {
 protected:
  template <class T>
  T& Add(const Ref<Object>& object, const char* fields = "{}") {
    return *object->Add<T>([&](T& part) { FromJson(part, Json::Parse(fields), object.Get(), "test"); });
  }
  static void ExpectNear(Vec2 a, Vec2 b) {
    EXPECT_NEAR(a.x, b.x, 1e-4f);
    EXPECT_NEAR(a.y, b.y, 1e-4f);
  }

  World world;
  Physics physics;
};

TEST_F(SpacesTest, GroundIsMeasuredAlongItsLine) {
  const Ref<Object> object = world.Create("ground");
  // The points are not in order of x, but the ratio is that of the line sorted from 0 over 10 to
  // 20. It is 10 + sqrt(200), about 24.14, long, so x 5 lies at 5 / 24.14 = 0.207.
  Add<EdgeCollider>(object, R"({"points": [[10, 0], [0, 0], [20, 10]]})");
  GroundActiveSpace& ground = Add<GroundActiveSpace>(object);
  ground.Init();
  const float ratio = 5 / (10 + std::sqrt(200.0f));
  object->SetPosition(Vec2{100, 50});  // it carries its points along
  EXPECT_FLOAT_EQ(ground.GetRatioByPos({105, 999}), ratio);
  ExpectNear(ground.GetPosByRatio(ratio), {105, 50});
  // The x alone counts: 115 is halfway up the slope, so y is 50 + 5.
  ExpectNear(ground.GetPointInSpaceRange({115, 0}), {115, 55});
  EXPECT_EQ(ground.GetRatioByPos({99, 0}), 0);
  EXPECT_EQ(ground.GetRatioByPos({121, 0}), 1);
  // At the joint, x 110, the flat piece to its left decides.
  for (const auto& [x, slope] : {std::pair(105, 0), {110, 0}, {115, 45}})
    EXPECT_NEAR(ground.GetPointRotation({static_cast<float>(x), 0}), slope, 1e-3f) << x;
  // The start is ratio 0, yet the lowest draws lead to 0.1 and not to the very end.
  Random::Expect({0, 0});  // as far left as may be
  ExpectNear(ground.GetNearlyRandomPosInSpace({100, 50}), ground.GetPosByRatio(0.1f));
}

TEST_F(SpacesTest, WaterKeepsFishInside) {
  const Ref<Object> object = world.Create("water");
  object->SetPosition(Vec2{10, 10});
  // The rect is x, y, width and height: here it spans 9 to 11 across and 9 to 10 upwards, so a
  // point at y 12 comes down to 10.
  WaterActiveSpace& tank = Add<WaterActiveSpace>(object, R"({"_rect": [-1, -1, 2, 1]})");
  ExpectNear(tank.GetPointInSpaceRange({10.5f, 12}), {10.5f, 10});
  PolygonWaterActiveSpace& pond =
      Add<PolygonWaterActiveSpace>(object, R"({"_polygonPoints": [[0, 0], [4, 0], [4, 4], [0, 4]]})");
  pond.Init();
  // The pond spans 10 to 14 both ways. A point inside stays, one beside it goes to the nearest
  // edge, and one off a corner to that corner.
  for (const auto& [from, to] :
       {std::pair(Vec2{11, 11}, Vec2{11, 11}), {{16, 12}, {14, 12}}, {{9, 9}, {10, 10}}})
    ExpectNear(pond.GetPointInSpaceRange(from), to);
  for (int i = 0; i < 20; ++i) {
    // So near the corner a step could easily lead out. A point that GetPointInSpaceRange leaves
    // alone is inside.
    const Vec2 point = pond.GetNearlyRandomPosInSpace({13.9f, 13.9f});
    EXPECT_EQ(pond.GetPointInSpaceRange(point), point);
  }
}

TEST_F(SpacesTest, ALandmarkIsAStretchOfItsPlace) {
  const Ref<Object> place = world.Create("place"), object = world.Create("mark", place);
  Add<BaseScene>(place, R"({"_scene_id": "street"})");
  // The centre lies at (11, 1) and the stretch runs from x 9 to 13. It must be measured although
  // the collider is disabled.
  Add<BoxCollider>(object, R"({"size": [4, 2], "offset": [1, 1], "enabled": false})");
  AILandMark& mark = Add<AILandMark>(object, R"({"_aiLandMarkId": "corner"})");
  object->SetPosition(Vec2{10, 0});
  EXPECT_EQ(mark.SPP(), ScenePosPair("street", {11, 1}));
  EXPECT_EQ(mark.SPP_Right().pos.x, 13);
  // The end at 13 still counts, 14 is in with an offset of 1, and height plays no part.
  for (const auto& [scene, x, offset, isIn] : {std::tuple("street", 13.0f, 0.0f, true),
                                               {"street", 14, 0, false},
                                               {"street", 14, 1, true},
                                               {"beach", 11, 0, false}})
    EXPECT_EQ(mark.CheckIsIn({scene, {x, 99}}, offset), isIn) << scene << x;
}

TEST_F(SpacesTest, TheCameraFollowsTheCellsAndKeepsWithinTheWalls) {
  const Ref<Object> place = world.Create("place");
  BaseScene& scene = Add<BaseScene>(place, R"({"_sceneRect": [-20, 0, 40, 10], "_camData": {"size": 1}})");
  float size = 0;
  Vec3 offset;
  scene.GetCamDataByPos({5, 0}, size, offset);
  EXPECT_EQ(size, 1);
  for (const auto& [x, cell] : {std::pair(10, R"({"_targetCamSize": 5})"), {0, R"({"_offset": [0, 2]})"}}) {
    const Ref<Object> object = world.Create("cell", place);
    object->SetPosition(Vec2{static_cast<float>(x), 0});
    Add<SceneCamDataCell>(object, cell);
  }
  scene.ReGetAllCells();
  // The size runs evenly between neighbours: 1 at the left wall, 3 at the cell at 0, 5 at the cell
  // at 10, and 1 at the right wall at 20. So 5 gives 4, halfway from 3 to 5, and beyond the wall
  // it stays 1.
  for (const auto& [x, expected] :
       {std::pair(-20, 1.f), {-10, 2.f}, {0, 3.f}, {5, 4.f}, {10, 5.f}, {15, 3.f}, {25, 1.f}}) {
    scene.GetCamDataByPos({static_cast<float>(x), 0}, size, offset);
    EXPECT_FLOAT_EQ(size, expected) << x;
  }

  struct Case {
    const char* name;
    const char* fields;
    float size, aspect, expectedSize;
    Vec2 range;
  };
  // Half the view's width is size times aspect. The room is 6 wide, so the size shrinks to 3 / 1.5
  // = 2 and the camera is held in the middle. For "left" the wall at 97 plus 0.02 pushes up both
  // ends of a range of 91 to 95. The street runs from 70 to 130, less 4 * 2 on either side.
  for (const Case& tried :
       {Case{"room", R"({"_fitCameraToRoom": true, "_cameraRoomXBounds": [-3, 3]})", 4, 1.5f, 2, {100, 100}},
        Case{"left",
             R"({"_limitCameraViewportLeft": true, "_cameraViewportXBounds": [-3, 3],
                         "_camData": {"moveRange": [-9, -5]}})",
             2,
             0,
             2,
             {97.02f, 97.02f}},
        Case{"street",
             R"({"_limitCameraViewportLeft": true, "_limitCameraViewportRight": true,
                           "_cameraViewportXBounds": [-30, 30]})",
             4,
             2,
             4,
             {78, 122}}}) {
    const Ref<Object> object = world.Create(tried.name);
    object->SetPosition(Vec2{100, 0});
    float fitted = tried.size;
    // The size goes in by reference and comes back fitted; the range returned is in world x.
    const Vec2 range = Add<BaseScene>(object, tried.fields).FitRoomCamera(fitted, tried.aspect);
    EXPECT_FLOAT_EQ(fitted, tried.expectedSize) << tried.name;
    ExpectNear(range, tried.range);
  }
}

}  // namespace
}  // namespace seaside
