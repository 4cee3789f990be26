#include "engine/base/Json.h"
#include "engine/draw/BatchPainter.h"
#include "engine/draw/Camera.h"
#include "engine/draw/Pixels.h"
#include "engine/draw/Screen.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/scene/Fields.h"
#include "engine/scene/Layers.h"
#include "engine/scene/World.h"

#include <gtest/gtest.h>

namespace seaside {
namespace {

// A small screen, 100 pixels a unit, so that a picture pixel is a pixel; the origin lies in its middle.
struct DrawTest : testing::Test {
  DrawTest() {
    Layers::Load();
    camera = world.Create("camera")->Add<Camera>();
    camera->SetSize(0.5f);
    camera->SetBackground({0, 0, 0, 1});
    const uint32_t plain[16 * 16] = {};
    std::vector<uint32_t> pixels(std::begin(plain), std::end(plain));
    std::fill(pixels.begin(), pixels.end(), 0xFFFFFFFF);
    pictures.Set("block", 16, 16, pixels.data());
    // Left half red, right half green, the upper half of each darker.
    for (size_t i = 0; i < pixels.size(); ++i)
      pixels[i] = (i % 16 < 8 ? 0xFF : 0xFF00) / (i < 128 ? 2 : 1) | 0xFF000000;
    pictures.Set("quarters", 16, 16, pixels.data());
  }

  Ref<SpriteRenderer> Sprite(Vec2 position, Color tint, const char* fields = "{}",
                             Ref<Object> parent = nullptr) {
    const Ref<Object> object = world.Create("sprite", parent);
    object->SetLocalPosition(Vec3(position));
    const Ref<SpriteRenderer> sprite = object->Add<SpriteRenderer>();
    sprite->SetSprite("block");
    FromJson(*sprite, Json::Parse(fields), nullptr, "test");
    sprite->SetTint(tint);
    return sprite;
  }

  // The screen's pixel at a place of the world, as 0xRRGGBB.
  uint32_t At(Vec2 place) {
    if (!shot) {
      shot = std::make_shared<Target>(100, 100);
      camera->SetTarget(shot);
    }
    const std::vector<uint8_t> pixels = shot->Pixels();
    const size_t x = static_cast<size_t>(place.x * 100 + 50), y = static_cast<size_t>(50 - place.y * 100);
    const uint8_t* pixel = &pixels[(y * 100 + x) * 3];
    return static_cast<uint32_t>(pixel[0] << 16 | pixel[1] << 8 | pixel[2]);
  }

  World world;
  Screen screen{{.headless = true, .width = 100, .height = 100, .title = ""}};
  Pictures pictures;
  Ref<Camera> camera;
  std::shared_ptr<Target> shot;
};

constexpr Color kRed{1, 0, 0, 1}, kGreen{0, 1, 0, 1}, kBlue{0, 0, 1, 1};

TEST_F(DrawTest, LaterOrdersCoverEarlierOnes) {
  const auto red = Sprite({0, 0}, kRed), green = Sprite({0, 0}, kGreen);
  EXPECT_EQ(At({0, 0}), 0x00FF00u);  // the younger one
  green->Host().SetPosition(Vec3(0, 0, 1));
  EXPECT_EQ(At({0, 0}), 0xFF0000u);  // the nearer one
  green->SetSortingOrder(1);
  EXPECT_EQ(At({0, 0}), 0x00FF00u);
  red->SetSortingLayer(1);
  EXPECT_EQ(At({0, 0}), 0xFF0000u);
  red->Host().SetActive(false);
  EXPECT_EQ(At({0, 0}), 0x00FF00u);
}

}  // namespace
}  // namespace seaside
