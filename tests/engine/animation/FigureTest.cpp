/*
 * Checks how skinned pieces are bound to the bones of a body, colored, hidden and bent. The
 * fixture builds an inactive body with a chain of bones and a figure; a test adds its pieces and
 * activates the body last, so that they meet complete bones and one another. The drawing test uses
 * a painter that keeps the vertices instead of showing them.
 */
#include "engine/animation/Figure.h"
#include "engine/animation/SkinnedMesh.h"
#include "engine/draw/Painter.h"
#include "engine/scene/Fields.h"
#include "engine/scene/World.h"

#include <gtest/gtest.h>

namespace seaside {
namespace {

// Keeps what it is asked to draw.
struct Sketch : Painter {
  std::vector<Vertex> vertices;
  void SetView(const Affine&) override {}
  void Draw(const Picture&, const Affine&, Color, Blend) override {}
  void Fill(const Picture&, const Box&, const Affine&, Color) override {}
  void Triangles(const Picture&, std::span<const Vertex> drawn, std::span<const uint16_t>, Blend) override {
    // A span does not own its vertices, so they are copied. Each call replaces what the call
    // before left.
    vertices.assign(drawn.begin(), drawn.end());
  }
  void PageTriangles(int, std::span<const Vertex>, std::span<const uint16_t>, Blend) override {}
  void PushClip(const Box&) override {}
  void PopClip() override {}
};

struct FigureTest : testing::Test {
  FigureTest() {
    body = world.CreateInactive("body");
    Ref<Object> bone = world.Create("root", body);
    for (const char* name : {"hip", "thigh", "shin"}) {
      bone = world.Create(name, bone);
      // The hip is at height 2, the thigh at 1 and the shin at 0, so the knee lies at the origin,
      // which the bending test relies on.
      bone->SetLocalPosition({0, name == std::string("hip") ? 2.f : -1.f});
    }
    figure = body->Add<Figure>(
        [](Figure& made) { FromJson(made, Json::Parse(R"({"colors": {"skin": "#FF0000"}})"), nullptr, ""); });
    world.Create("base_sprites", body);
  }
  Ref<SkinnedMesh> Piece(const char* fields) {
    return world.Create("piece", body->Child("base_sprites"))->Add<SkinnedMesh>([&](SkinnedMesh& mesh) {
      FromJson(mesh, Json::Parse(fields), nullptr, "");
    });
  }
  World world;
  Pictures pictures;
  Ref<Object> body;
  Ref<Figure> figure;
};

TEST_F(FigureTest, PiecesBindTakeColorsAndHide) {
  const Ref<SkinnedMesh> leg = Piece(R"({"sprite": "x", "bones": ["thigh", "shin"], "colorSlot": "skin"})");
  const Ref<SkinnedMesh> boot = Piece(R"({"sprite": "x", "bones": ["hip"], "covers": ["piece"]})");
  boot->Host().SetName("boot");
  // There is no bone "tail", and with one name missing the piece gets no bones at all, not even
  // the thigh.
  const Ref<SkinnedMesh> tail = Piece(R"({"sprite": "x", "bones": ["thigh", "tail"], "sortingOrder": 3})");
  body->SetActive(true);
  EXPECT_EQ(leg->Bones().size(), 2u);
  EXPECT_EQ(leg->Tint(), (Color{1, 0, 0, 1}));
  EXPECT_TRUE(tail->Bones().empty());
  EXPECT_FALSE(leg->IsEnabled());  // below the boot
  figure->Undress("boot");
  EXPECT_TRUE(leg->IsEnabled());
  EXPECT_EQ(tail->Tint(), Color());
  // One hidden bone is enough to hide a piece that uses it. Each call replaces the former list, so
  // an empty one brings the piece back.
  figure->HideBones({"shin"});
  EXPECT_FALSE(leg->IsEnabled());
  EXPECT_TRUE(tail->IsEnabled());
  figure->HideBones({});
  EXPECT_TRUE(leg->IsEnabled());
  const Ref<Object> piece = leg->Host();
  figure->Undress(piece);
  world.EndFrame();
  EXPECT_FALSE(leg);
}

TEST_F(FigureTest, APictureBendsSmoothlyAtItsJoint) {
  const Ref<SkinnedMesh> leg =
      Piece(R"({"sprite": "texture_not_found", "bones": ["thigh", "shin"], "softness": 0.1})");
  body->SetActive(true);
  Sketch straight, bent;
  leg->Draw(straight, {});
  body->FindBelow("shin")->SetLocalRotation(-90);
  leg->Draw(bent, {});
  ASSERT_EQ(straight.vertices.size(), bent.vertices.size());
  ASSERT_GT(straight.vertices.size(), 6u);
  for (size_t i = 0; i < straight.vertices.size(); ++i) {
    const Vec2 from = straight.vertices[i].position, to = bent.vertices[i].position;
    // Near the knee both bones pull on a vertex, so those within the softness of 0.1 are left out,
    // with a little margin.
    if (std::abs(from.y) < 0.11f) continue;
    // The thigh stays, the shin turns about the knee.
    const Vec2 goal = from.y > 0 ? from : Vec2{from.y, -from.x};
    // A turn by -90 degrees takes (0.2, -0.5) to (-0.5, -0.2).
    EXPECT_LT(Length(to - goal), 0.0001f);
  }
}

}  // namespace
}  // namespace seaside
