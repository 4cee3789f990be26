/*
 * Draws small scenes without a window and checks the colours of single pixels. The fixture holds a
 * world, a screen and a camera that draws into a target of its own; tests build sprites from JSON,
 * change them and look again through At. Those about glow and partial redrawing take the target
 * away from the camera and read the screen through Frame. Two tests swap the content folder for
 * one they write themselves and put the old one back at the end, and the last needs no drawing at
 * all.
 */
#include "engine/animation/SkinnedMesh.h"
#include "engine/base/Files.h"
#include "engine/base/Json.h"
#include "engine/draw/BatchPainter.h"
#include "engine/draw/Camera.h"
#include "engine/draw/Curve.h"
#include "engine/draw/ParticleSystem.h"
#include "engine/draw/Screen.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/scene/Fields.h"
#include "engine/scene/Layers.h"
#include "engine/scene/World.h"
#include "engine/time/Time.h"

#include <fmt/format.h>
#include <gtest/gtest.h>

namespace seaside {
namespace {

constexpr uint32_t kRed = 0xFF0000, kGreen = 0x00FF00, kBlue = 0x0000FF, kBlack = 0;

// A picture of 100 x 100 pixels with the world's origin in its middle; a unit is 100 pixels.
struct DrawTest : testing::Test {
  // The members are complete before this body runs, so the camera finds a screen to draw with.
  DrawTest() {
    Layers::Load();
    camera = world.Create("camera")->Add<Camera>();
    // The size is half the height seen: 0.5 up and 0.5 down make one unit over 100 pixels.
    camera->SetSize(0.5f);
    camera->SetBackground({0, 0, 0, 1});
    camera->SetTarget(shot);
    // Red and green above, blue and half-bright white below.
    std::vector<uint32_t> pixels(20 * 20);
    // Rows run from the top, and red is the lowest byte of a pixel: 0xFF0000FF is opaque red,
    // 0xFFFF0000 opaque blue.
    for (size_t i = 0; i < pixels.size(); ++i)
      pixels[i] = i < 200 ? (i % 20 < 10 ? 0xFF0000FF : 0xFF00FF00) : (i % 20 < 10 ? 0xFFFF0000 : 0xFF808080);
    pictures.Set("quarters", 20, 20, pixels.data());
  }

  Ref<SpriteRenderer> Sprite(const char* fields, Ref<Object> parent = nullptr) {
    return world.Create("sprite", parent)->Add<SpriteRenderer>([&](SpriteRenderer& sprite) {
      FromJson(sprite, Json::Parse(fields), nullptr, "test");
    });
  }
  Ref<SpriteRenderer> Plain(const char* tint, Ref<Object> parent = nullptr) {
    // 0.2 units are 20 pixels, so an unmoved square covers -10 to 9 in both directions.
    return Sprite(
        (std::string(R"({"sprite": "white", "size": [0.2, 0.2], "tint": ")") + tint + "\"}").c_str(), parent);
  }

  // Pixels right of and above the middle, as 0xRRGGBB.
  uint32_t At(int x, int y) {
    const std::vector<uint8_t> pixels = shot->Pixels();
    // Rows are stored from the top with three bytes per pixel. At(0, 0) is row 49, column 50, byte
    // (49 * 100 + 50) * 3 = 14850. Both coordinates must lie between -50 and 49.
    const uint8_t* pixel = &pixels[static_cast<size_t>((49 - y) * 100 + 50 + x) * 3];
    return static_cast<uint32_t>(pixel[0] << 16 | pixel[1] << 8 | pixel[2]);
  }

  // The next frame of the screen.
  std::vector<Rgba> Frame() {
    const std::filesystem::path file = std::filesystem::temp_directory_path() / "seaside-frame.png";
    // The saved file isn't looked at; saving makes the screen draw, and the pixels are then read
    // from the device.
    EXPECT_TRUE(screen.SavePicture(file));
    std::filesystem::remove(file);
    std::vector<Rgba> pixels;
    screen.GetDevice().Read(Device::kScreen, pixels);
    return pixels;
  }

  // Members end in reverse order, so the pictures go while the screen still exists, and the world
  // goes last.
  World world;
  Time time;
  Screen screen{{.headless = true, .width = 100, .height = 100, .title = ""}};
  Pictures pictures;
  std::shared_ptr<Target> shot = std::make_shared<Target>(100, 100);
  Ref<Camera> camera;
};

TEST_F(DrawTest, SpritesCoverEachOtherByLayerOrderDepthAndAge) {
  const auto red = Plain("#FF0000"), green = Plain("#00FF00");
  EXPECT_EQ(At(0, 0), kGreen);  // the younger one
  // A greater z is farther from the camera.
  green->Host().SetPosition(Vec3(0, 0, 1));
  EXPECT_EQ(At(0, 0), kRed);  // the nearer one
  green->SetSortingOrder(1);
  EXPECT_EQ(At(0, 0), kGreen);
  // Green still has the higher order, 1 against 0, so red can win here through its layer alone.
  red->SetSortingLayer(1);
  EXPECT_EQ(At(0, 0), kRed);
  red->Host().SetActive(false);
  EXPECT_EQ(At(0, 0), kGreen);
}

// A group takes part in the sorting outside with its own order, while the orders of its parts
// count among themselves. The arm is a group within the group.
TEST_F(DrawTest, AGroupIsDrawnAsOne) {
  const auto person = world.Create("person"), arm = world.Create("arm", person);
  const auto group = person->Add<SortingGroup>(), inner = arm->Add<SortingGroup>();
  const auto shirt = Plain("#FF0000", person), hand = Plain("#0000FF", arm);
  Plain("#00FF00");
  shirt->SetSortingOrder(5);
  hand->SetSortingOrder(9);
  // The group has order 0 like the green square and is older, so the 5 and 9 inside don't help it.
  EXPECT_EQ(At(0, 0), kGreen);  // orders inside don't count outside
  group->SetSortingOrder(1);
  // Within the group the shirt's 5 beats the arm's group, which still has 0; the hand's 9 counts
  // only inside the arm.
  EXPECT_EQ(At(0, 0), kRed);
  inner->SetSortingOrder(6);
  EXPECT_EQ(At(0, 0), kBlue);
  // The arm now stands outside with its 6, above the shirt's 5 and the green 0.
  group->SetEnabled(false);  // now its parts stand among the others, the arm still as one
  EXPECT_EQ(At(0, 0), kBlue);
  // 7 beats the arm's 6. If the hand's own 9 counted out here, blue would still be seen.
  shirt->SetSortingOrder(7);
  EXPECT_EQ(At(0, 0), kRed);
  group->SetEnabled(true);
  shirt->Host().SetParent(nullptr);
  shirt->SetSortingOrder(0);
  // The shirt now has order 0 outside, below the group's 1, and the hand is all that the group
  // still shows.
  EXPECT_EQ(At(0, 0), kBlue);  // left the group
}

TEST_F(DrawTest, SpritesShowTheirPictureAsTold) {
  // The fields go into the JSON after the sprite's name. Full channels stop at FF when tinted by
  // 1.5, while 0x80 grows to 0xC0. Half opacity over black halves the colours, and the additive
  // case adds the 0x40 of the square behind.
  const struct {
    const char* fields;
    uint32_t upperLeft, upperRight, lowerLeft, lowerRight;
  } cases[] = {
      {"", kRed, kGreen, kBlue, 0x808080},
      {R"("flipX": true)", kGreen, kRed, 0x808080, kBlue},
      {R"("flipY": true)", kBlue, 0x808080, kRed, kGreen},
      {R"("tint": [1.5, 1.5, 1.5, 1])", kRed, kGreen, kBlue, 0xC0C0C0},
      {R"("tint": [1, 1, 1, 0.5])", 0x800000, 0x008000, 0x000080, 0x404040},
      {R"("additive": true)", 0xFF4040, 0x40FF40, 0x4040FF, 0xC0C0C0},
  };
  const auto behind = Plain("#404040");
  for (const auto& one : cases) {
    const std::string comma = *one.fields ? ", " : "";
    const auto sprite = Sprite((R"({"sprite": "quarters")" + comma + one.fields + "}").c_str());
    // The grey square would shine through the half transparent case, so it is shown for the
    // additive one alone.
    behind->Host().SetActive(std::string_view(one.fields).find("additive") != std::string_view::npos);
    // Pixels -5 and 4 lie equally far from the middle, so a flip swaps exactly these points.
    const uint32_t seen[] = {At(-5, 4), At(4, 4), At(-5, -5), At(4, -5)};
    const uint32_t wanted[] = {one.upperLeft, one.upperRight, one.lowerLeft, one.lowerRight};
    // Channels are compared one by one, with room for 1, as halves may be rounded either way.
    for (int corner = 0; corner < 4; ++corner)
      for (int part = 0; part < 24; part += 8)
        EXPECT_NEAR(seen[corner] >> part & 255, wanted[corner] >> part & 255, 1)
            << one.fields << " corner " << corner;
    // It has to go before the next case, or it would lie beneath that one and shine through.
    sprite->Host().DestroyNow();
  }
}

TEST_F(DrawTest, TilesRepeatAndAreCutAtTheEnd) {
  // The sprite reaches from -25 to 25 and the picture is 20 pixels wide, so two and a half fit:
  // red from -25, green from -15, red from -5, green from 5, and a last red half from 15 to 24.
  Sprite(R"({"sprite": "quarters", "size": [0.5, 0.2], "tiled": true})");
  EXPECT_EQ(At(-20, 5), kRed);
  EXPECT_EQ(At(-10, 5), kGreen);
  EXPECT_EQ(At(0, 5), kRed);
  EXPECT_EQ(At(20, 5), kRed);
  EXPECT_EQ(At(26, 5), kBlack);
}

TEST_F(DrawTest, LightOfAPlaceTintsWhatIsBelowIt) {
  const auto room = world.Create("room");
  Plain("#FFFFFF", room);
  const auto outside = Plain("#FFFFFF");
  outside->Host().SetPosition(Vec2{0.3f, 0});
  const auto lamp = Sprite(R"({"sprite": "white", "size": [0.1, 0.1], "unlit": true})", room);
  lamp->Host().SetPosition(Vec2{0, 0.3f});
  // This light hangs on an object without parts of its own, yet it reaches everything that has no
  // closer light.
  const auto sun = world.Create("sky")->Add<SceneLight>();
  sun->SetTint({1, 0, 0, 1});
  EXPECT_EQ(At(0, 0), kRed);
  const auto light = room->Add<SceneLight>();
  light->SetTint({0, 0, 1, 1});
  // The room's light replaces the red one. Multiplied together, the two would give black.
  EXPECT_EQ(At(0, 0), kBlue);
  // The lamp is in the room too, but as it is unlit it keeps its white.
  EXPECT_EQ(At(0, 30), 0xFFFFFFu);
  // Somebody outside who is seen in the light of the room, and nobody else with him.
  const auto visitor = Plain("#FFFFFF");
  visitor->Host().SetPosition(Vec2{-0.3f, 0});
  // The visitor stays outside the room and borrows its light through a light of his own.
  visitor->Host().Add<SceneLight>([&](SceneLight& own) { own.ShineLike(light); });
  EXPECT_EQ(At(-30, 0), kBlue);
  light->SetEnabled(false);
  // With the room's light off, the red one still shines outside; without that, the plain tint is
  // seen.
  EXPECT_EQ(At(30, 0), kRed);
  sun->SetEnabled(false);
  EXPECT_EQ(At(30, 0), 0xFFFFFFu);
}

TEST_F(DrawTest, CamerasSeeTheirLayersAndMapPoints) {
  const auto red = Plain("#FF0000"), green = Plain("#00FF00");
  green->Host().SetLayer(Layers::Index("People"));
  EXPECT_EQ(At(0, 0), kGreen);
  // All layers but one, so the red square on its own layer stays visible.
  camera->SetSeen(~Layers::Mask({"People"}));
  EXPECT_EQ(At(0, 0), kRed);
  red->Host().SetLayer(Layers::Index("UI"));  // belongs to the interface
  // The camera's mask still includes this layer, but cameras leave the interface out.
  EXPECT_EQ(At(0, 0), kBlack);

  EXPECT_FALSE(Camera::Main());  // the only one draws into a target
  camera->SetTarget(nullptr);
  EXPECT_EQ(Camera::Main(), camera);
  camera->Host().SetPosition(Vec2{2, 3});
  // Screen points count pixels from the lower left corner. Half a unit right of the camera is 50
  // pixels from the middle, hence 100.
  EXPECT_EQ(camera->ToScreen({2.5f, 3}), (Vec2{100, 50}));
  EXPECT_EQ(camera->FromScreen({0, 100}), (Vec2{1.5f, 3.5f}));
  // The viewport runs from 0 to 1, so half a unit below the camera is its lower edge.
  EXPECT_EQ(camera->ToViewport({2, 2.5f}), (Vec2{0.5f, 0}));
}

TEST_F(DrawTest, ATargetBecomesAPictureAgain) {
  Plain("#FF8000");
  ASSERT_TRUE(pictures.SetFile("saved", shot->Png()));
  EXPECT_EQ(pictures.Get("saved").size, (Vec2{100, 100}));
  // The saved picture is 100 pixels wide and drawn at 50, so the orange square in it shrinks from
  // 20 pixels to 10 and ends at pixel 4.
  Sprite(R"({"sprite": "saved", "size": [0.5, 0.5]})")->SetSortingOrder(1);
  EXPECT_EQ(At(0, 0), 0xFF8000u);
  // Pixel 8 would be orange in the first square, but the black background saved with the picture
  // lies over it.
  EXPECT_EQ(At(8, 0), kBlack);  // half as large, and it covers the first
  EXPECT_FALSE(pictures.SetFile("broken", "no picture"));
  EXPECT_EQ(pictures.Get("broken").id, "texture_not_found");
}

TEST_F(DrawTest, AMirrorShowsWhatItsCameraSees) {
  const auto vampire = Plain("#FF0000");
  Plain("#00FF00")->Host().SetPosition(Vec2{0, 0.05f});
  // The vampire covers the green square for the main camera, so green in the mirror proves that it
  // was hidden there.
  vampire->SetSortingOrder(1);
  const auto mirror = world.Create("mirror")->Add<Camera>();
  // The mirror's camera sees 0.1 units around the origin, and the raised green square, from -0.05
  // to 0.15, fills that view.
  mirror->SetSize(0.05f);
  mirror->SetTarget(std::make_shared<Target>(20, 20));
  // Hidden just before this camera draws and shown again right after, so that the other camera
  // still sees it.
  mirror->onDraw.Add(Owner(), [vampire] { vampire->SetEnabled(false); });
  mirror->onDrawn.Add(Owner(), [vampire] { vampire->SetEnabled(true); });
  pictures.Set("mirror", mirror->GetTarget());
  Sprite(R"({"sprite": "mirror"})")->Host().SetPosition(Vec2{0.3f, 0});
  // Without a target the camera draws to the screen. That frame is saved, loaded as a picture and
  // laid over everything, so that At can read it.
  camera->SetTarget(nullptr);
  const std::filesystem::path file = std::filesystem::temp_directory_path() / "seaside-mirror.png";
  ASSERT_TRUE(screen.SavePicture(file));
  std::string png;
  ASSERT_TRUE(Files::Read(file, png) && pictures.SetFile("shot", png));
  std::filesystem::remove(file);
  Sprite(R"({"sprite": "shot", "sortingOrder": 9})");
  camera->SetTarget(shot);
  EXPECT_EQ(At(0, 0), kRed);
  EXPECT_EQ(At(30, 0), kGreen);
}

TEST_F(DrawTest, WhatIsBrightGlowsIntoTheDarkButNotOntoTexts) {
  const auto greenAt = [&](int x) {  // right of the middle
    // Row 50 is the first below the middle, and the second byte of a pixel is green.
    return static_cast<int>(Frame()[50 * 100 + 50 + static_cast<size_t>(x)] >> 8 & 255);
  };
  camera->SetTarget(nullptr);
  const auto lamp = Plain("#FFFFFF");
  // The lamp ends at pixel 9, so whatever is seen at 16 later comes from the glow.
  EXPECT_EQ(greenAt(16), 0);
  camera->SetBloom({.threshold = 0.86f, .intensity = 18, .softKnee = 1});
  const int near = greenAt(16);
  EXPECT_GT(near, 20);
  EXPECT_LT(greenAt(30), near);
  // 0x10 is a green of 16, and at 0.2 the square covers pixels 10 to 29. In the lamp's layer the
  // glow is added on top of it.
  const auto text = Plain("#001000");
  text->Host().SetPosition(Vec2{0.2f, 0});
  EXPECT_GT(greenAt(16), 20);
  text->SetSortingLayer(1);
  // One layer higher, the square lies above the glow and shows exactly its own 16.
  EXPECT_EQ(greenAt(16), 16);
  lamp->Host().SetActive(false);
  text->Host().SetActive(false);
  // Once the lamp is hidden, no glow may remain from earlier frames.
  EXPECT_EQ(greenAt(16), 0);
}

// Only what has changed is drawn again. After each change the whole picture, drawn anew, must be the same.
TEST_F(DrawTest, NothingOldStaysOnTheScreen) {
  camera->SetTarget(nullptr);
  const auto lamp = Plain("#FFFFFF"), wall = Plain("#304060"), picture = Sprite(R"({"sprite": "quarters"})");
  const auto moveTo = [](const auto& sprite, float x, float y) { sprite->Host().SetPosition(Vec2{x, y}); };
  const Bloom bloom{.threshold = 0.86f, .intensity = 18, .softKnee = 1};
  const Color clearBlue{0.2f, 0.3f, 0.4f, 0.5f}, violet{0.1f, 0, 0.1f, 1};
  const auto mirror = world.Create("mirror")->Add<Camera>();
  mirror->SetTarget(std::make_shared<Target>(20, 20));
  // Far from the sprites the mirror sees little but its own background, so changing that alters
  // the picture on a sprite that itself stays the same.
  moveTo(mirror, 9, 9);
  pictures.Set("mirror", mirror->GetTarget());
  moveTo(Sprite(R"({"sprite": "mirror"})"), -0.3f, -0.3f);
  // The changes add up: each starts from the scene the ones before have left, so their order is
  // part of the test.
  const std::pair<const char*, std::function<void()>> changes[] = {
      {"apart", [&] { moveTo(wall, -0.3f, 0.3f), moveTo(picture, 0.3f, -0.3f); }},
      {"it glows", [&] { camera->SetBloom(bloom); }},
      {"covers a part of the lamp", [&] { moveTo(wall, 0.13f, 0.02f); }},
      {"the lamp moves behind", [&] { moveTo(lamp, 0.05f, 0); }},
      {"fades", [&] { wall->SetTint(clearBlue); }},
      {"lies above the light", [&] { wall->SetSortingLayer(1); }},
      {"a mirror shows something else", [&] { mirror->SetBackground(violet); }},
      {"turns", [&] { picture->Host().SetRotation(30); }},
      {"another background", [&] { camera->SetBackground(violet); }},
      {"hidden", [&] { lamp->Host().SetActive(false); }},
      {"no more glow", [&] { camera->SetBloom({}); }},
  };
  // The first frame is drawn whole, which gives the first change something to build on.
  Frame();
  for (const auto& [name, change] : changes) {
    change();
    const std::vector<Rgba> changed = Frame();
    // A new window size throws the old frame away. Going to 99 and back to 100, with a frame in
    // between, makes the last one a full drawing at the same size.
    screen.SetWindow(99, 100, true, false);
    Frame();
    screen.SetWindow(100, 100, true, false);
    EXPECT_TRUE(changed == Frame()) << name;
  }
}

TEST_F(DrawTest, FramesKeepTheirBordersAndClipsCut) {
  Picture frame = pictures.Get("quarters");
  // Borders of 8 pixels leave 4 in the middle of a 20 pixel picture, and these are what gets
  // stretched.
  std::fill(std::begin(frame.border), std::end(frame.border), 8.f);
  BatchPainter painter;
  Device& device = screen.GetDevice();
  painter.Begin(device, shot->Page(), 100, 100);
  device.Clear({0, 0, 0, 1});
  painter.PushClip({{0, 0}, {100, 35}});
  // Clips narrow each other: x from 20 to 100 by this one, y from 0 to 35 by the one before.
  painter.PushClip({{20, 0}, {200, 100}});
  painter.Fill(frame, {{10, 10}, {90, 90}}, {}, {});
  painter.PopClip();
  painter.PopClip();
  painter.PopClip();                                  // one too many does no harm
  painter.Fill(frame, {{0, 90}, {10, 100}}, {}, {});  // too small for its borders
  painter.End();
  std::vector<uint32_t> pixels;
  device.Read(shot->Page(), pixels);
  // The painter counts y from the bottom and the page stores rows from the top. The mask drops the
  // opacity, and red is the lowest byte, so 0xFF0000 is blue here.
  const auto at = [&](int x, int y) { return pixels[static_cast<size_t>((99 - y) * 100 + x)] & 0xFFFFFF; };
  EXPECT_EQ(at(19, 15), 0u);
  // The first pixel inside both clips; its neighbours to the left and above must stay black.
  EXPECT_EQ(at(20, 34), 0xFF0000u);  // blue, up to the middle
  EXPECT_EQ(at(20, 35), 0u);
  EXPECT_EQ(at(85, 15), 0x808080u);
  // Two borders of 8 don't fit into 10 pixels, so they shrink to 5 each: red up to the middle,
  // green after it.
  EXPECT_EQ(at(2, 97), 0x0000FFu);
  EXPECT_EQ(at(7, 97), 0x00FF00u);
}

TEST_F(DrawTest, OnlyOverlapsCostCalls) {
  pictures.Set("other", 1, 1, "\xFF\xFF\xFF\xFF");
  // Four squares of 10 pixels alternate between two pictures, moved to the right by i * step.
  const auto calls = [&](float step) {
    BatchPainter painter;
    painter.Begin(screen.GetDevice(), shot->Page(), 100, 100);
    for (int i = 0; i < 4; ++i)
      painter.Fill(pictures.Get(i % 2 ? "quarters" : "other"), {{0, 0}, {10, 10}},
                   {1, 0, 0, 1, static_cast<float>(i) * step, 0}, {});
    painter.End();
    return painter.Calls();
  };
  // At 25 pixels apart nothing overlaps, so the squares can be gathered by picture into two calls.
  // On top of each other they must keep their order, and each change of picture costs a call.
  EXPECT_EQ(calls(25), 2);
  EXPECT_EQ(calls(0), 4);
}

TEST_F(DrawTest, ParticlesGoOnUnseen) {
  const auto source = world.Create("source");
  // One burst of three that flies to the right at 0.1 units a second, so all three stay together
  // as one spot of 10 pixels.
  const auto particles = source->Add<ParticleSystem>([](ParticleSystem& system) {
    FromJson(system,
             Json::Parse(R"({"rate": 0, "burst": 3, "duration": 0.1, "life": [2, 2], "speed": [0.1, 0.1],
                                     "angle": [0, 0], "size": [0.1, 0.1], "colorOverLife": "#FF0000"})"),
             nullptr, "test");
  });
  EXPECT_EQ(At(0, 0), kRed);
  // A second passes without anything being drawn, and the spot must still have moved 10 pixels.
  for (int i = 0; i < 10; ++i) time.BeginFrame(0.1f);
  EXPECT_EQ(At(0, 0), kBlack);
  EXPECT_EQ(At(10, 0), kRed);
  // The 0.1 seconds of the source are long over, but its particles live for 2.
  EXPECT_TRUE(particles->IsPlaying());
  for (int i = 0; i < 12; ++i) time.BeginFrame(0.1f);
  EXPECT_FALSE(particles->IsPlaying());
  // After 2.2 seconds a living particle would be at pixel 22 and cover this one.
  EXPECT_EQ(At(20, 0), kBlack);
}

// Each of these pictures fills a page, and there are more of them than pages that are kept.
TEST(PicturesTest, PagesOfLongUnseenPicturesAreUsedAnew) {
  const Files::Path content = Files::Content(),
                    folder = std::filesystem::temp_directory_path() / "seaside-pages";
  Json records = Json::MakeObject();
  constexpr int kWalls = 90;
  // The number of each wall is its blue channel, which tells below whose picture is really on the
  // page.
  for (int i = 0; i < kWalls; ++i)  // small ones fill the shared pages, large ones have their own
    records["wall_" + std::to_string(i)] = Json::Parse(fmt::format(
        R"({{"size": [{0}, {0}], "layers": [{{"rect": [0, 0, {0}, {0}], "fill": "#00FF{1:02X}"}}]}})",
        i % 5 == 0 ? 1300 : 260, i));
  std::filesystem::create_directories(folder / "sprites");
  ASSERT_TRUE(Files::Write(folder / "sprites/walls.json", records.Write()));
  // The old content folder was kept above, because this setting outlives the test.
  Files::SetContent(folder);
  {
    World world;
    Screen screen{{.headless = true, .width = 16, .height = 16, .title = ""}};
    Pictures pictures;
    const auto camera = world.Create("camera")->Add<Camera>();
    camera->SetTarget(std::make_shared<Target>(1, 1));
    const auto wall = world.Create("wall")->Add<SpriteRenderer>();
    // In the second round the walls return after many others have been shown, so pages that were
    // given away must be filled with the right picture again.
    for (int frame = 0; frame < 2 * kWalls; ++frame) {
      const int i = frame % kWalls;
      wall->SetSprite("wall_" + std::to_string(i));
      screen.RunFrame();
      // The third byte is blue and must be the wall's number; another number would mean the page
      // still shows an older wall.
      EXPECT_EQ(camera->GetTarget()->Pixels()[2], i) << frame;
    }
  }
  // The world and its pictures are gone by now, so the folder can be switched back and deleted.
  Files::SetContent(content);
  std::filesystem::remove_all(folder);
}

TEST(PicturesTest, ATrimmedPictureIsSeenWhereItWas) {
  const Files::Path content = Files::Content(),
                    folder = std::filesystem::temp_directory_path() / "seaside-trimmed";
  // Both names describe the same painting, a white field of 30 x 60 in an otherwise empty 200 x
  // 200; the second has its empty margin cut away.
  ASSERT_TRUE(Files::Write(folder / "sprites/flags.json", R"({
    "whole": {"size": [200, 200], "layers": [{"rect": [40, 100, 30, 60], "fill": "#FFFFFF"}]},
    "trimmed": {"use": "whole", "trim": true}})"));
  Files::SetContent(folder);
  std::vector<uint8_t> seen[2];
  {
    World world;
    Screen screen{{.headless = true, .width = 16, .height = 16, .title = ""}};
    Pictures pictures;
    // With a size of 1 the camera sees two units on 40 pixels, 20 pixels to a unit.
    const auto camera = world.Create("camera")->Add<Camera>([](Camera& made) { made.SetSize(1); });
    camera->SetTarget(std::make_shared<Target>(40, 40));
    const Ref<Object> body = world.Create("body");
    world.Create("hip", world.Create("root", body));
    const auto mesh = body->Add<SkinnedMesh>(
        [](SkinnedMesh& made) { FromJson(made, Json::Parse(R"({"bones": ["hip"]})"), nullptr, ""); });
    // The same mesh shows one picture after the other, so any difference can come from the
    // trimming alone.
    for (const int i : {0, 1}) {
      mesh->SetSprite(i == 0 ? "whole" : "trimmed");
      screen.RunFrame();
      seen[i] = camera->GetTarget()->Pixels();
    }
    // The field takes 30 of 200 pixels, 0.15 of the width, so the trimming has really happened.
    EXPECT_LT(pictures.Get("trimmed").painted.Size().x, 0.2f);
  }
  // 0.3 x 0.6 units are about 6 x 12 pixels, or 216 bytes of white. Without this check two empty
  // pictures would pass as equal.
  EXPECT_GT(std::ranges::count(seen[0], 255), 150);
  for (size_t i = 0; i < seen[0].size(); ++i) EXPECT_NEAR(seen[0][i], seen[1][i], 2) << i;
  Files::SetContent(content);
  std::filesystem::remove_all(folder);
}

TEST(CurveTest, ReadsBetweenAndBeyondItsKeys) {
  Curve curve;
  // The keys are out of order on purpose; reading has to sort them by their first number.
  Read(curve, Json::Parse("[[1, 10], [0, 0], [2, 0]]"), nullptr);
  EXPECT_EQ(curve.At(-1), 0);
  // A quarter of the way from 0 to 10. Before the first key and after the last, the value of that
  // key holds.
  EXPECT_EQ(curve.At(0.25f), 2.5f);
  EXPECT_EQ(curve.At(1.5f), 5);
  EXPECT_EQ(curve.At(9), 0);
  Gradient gradient;
  Read(gradient, Json::Parse(R"([[0, "#FF0000"], [1, "#0000FF00"]])"), nullptr);
  // Opacity is mixed like the other channels, here between 1 and the 0 in the last two digits.
  EXPECT_EQ(gradient.At(0.5f), (Color{0.5f, 0, 0.5f, 0.5f}));
  // An opaque colour is written back with six digits, a transparent one with eight.
  EXPECT_EQ(Write(gradient), Json::Parse(R"([[0.0, "#FF0000"], [1.0, "#0000FF00"]])"));
}

}  // namespace
}  // namespace seaside
