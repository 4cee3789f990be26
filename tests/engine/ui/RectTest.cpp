/*
 * Builds small trees of objects from Json fields and compares the boxes that anchors, the canvas
 * and the layouts give them. Boxes are measured from the pivot of the parent with y upwards, so
 * they are centred on 0 for a middle pivot and run into negative y for an upper one. Most tests
 * then change a parent, a size or the children and check what follows.
 */
#include "engine/draw/Screen.h"
#include "engine/scene/Fields.h"
#include "engine/scene/World.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Layout.h"
#include "engine/ui/Rect.h"
#include "engine/ui/Ui.h"

#include <gtest/gtest.h>

namespace seaside {
namespace {

struct RectTest : testing::Test {
  World world;
  // The world has to be declared above this, since Make already uses it here.
  Ref<Object> parent = Make(nullptr, R"({"sizeDelta": [400, 300]})");

  // An object with a Rect that has these fields.
  Ref<Object> Make(Ref<Object> above, const char* fields) {
    const Ref<Object> object = world.Create("rect", above);
    // Fields left out keep their defaults: the first anchor case shows a size of 100 x 100 around
    // the middle.
    FromJson(*object->Add<Rect>(), Json::Parse(fields), object.Get(), "test");
    return object;
  }
  // Arranges once while there may be no children yet; tests that add some later arrange again or
  // change the size.
  template <class T>
  Ref<T> Lay(Ref<Object> object, const char* fields) {
    const Ref<T> layout = object->Add<T>();
    FromJson(*layout, Json::Parse(fields), object.Get(), "test");
    layout->Arrange();
    return layout;
  }
};

void ExpectBox(const Box& box, float left, float bottom, float right, float top) {
  EXPECT_NEAR(box.min.x, left, 1e-3);
  EXPECT_NEAR(box.min.y, bottom, 1e-3);
  EXPECT_NEAR(box.max.x, right, 1e-3);
  EXPECT_NEAR(box.max.y, top, 1e-3);
}

TEST_F(RectTest, AnchorsPlaceAndStretch) {
  // The second case hangs on the upper right corner: (200, 150) less 8 is (192, 142), and it moves
  // to (292, 92) when the corner moves to (300, 100). The third stretches, 400 - 20 = 380 wide and
  // 300 - 40 = 260 high.
  const struct {
    const char* fields;
    Box before, after;  // in a parent of 400 x 300, then of 600 x 200
  } cases[] = {
      {R"({"anchoredPosition": [10, 20]})", {{-40, -30}, {60, 70}}, {{-40, -30}, {60, 70}}},
      {R"({"anchorMin": [1, 1], "anchorMax": [1, 1], "pivot": [1, 1], "anchoredPosition": [-8, -8]})",
       {{92, 42}, {192, 142}},
       {{192, -8}, {292, 92}}},
      {R"({"anchorMin": [0, 0], "anchorMax": [1, 1], "sizeDelta": [-20, -40]})",
       {{-190, -130}, {190, 130}},
       {{-290, -80}, {290, 80}}},
      {R"({"anchorMin": [0, 1], "anchorMax": [1, 1], "pivot": [0, 1], "sizeDelta": [0, 50]})",
       {{-200, 100}, {200, 150}},
       {{-300, 50}, {300, 100}}},
  };
  for (const auto& c : cases) {
    SCOPED_TRACE(c.fields);
    Rect& above = *Rect::Of(*parent);
    // The case before left the parent at 600 x 200.
    above.SetSize({400, 300});
    const Rect& rect = *Rect::Of(*Make(parent, c.fields));
    ExpectBox(rect.InParent(), c.before.min.x, c.before.min.y, c.before.max.x, c.before.max.y);
    const Vec2 position = rect.AnchoredPosition();
    above.SetSize({600, 200});
    ExpectBox(rect.InParent(), c.after.min.x, c.after.min.y, c.after.max.x, c.after.max.y);
    EXPECT_EQ(rect.AnchoredPosition(), position);
  }
}

TEST_F(RectTest, ANewParentKeepsThePlaceOrTheAnchoredPosition) {
  const Ref<Object> other = Make(nullptr, R"({"sizeDelta": [100, 100], "anchoredPosition": [500, 0]})");
  const Ref<Object> child =
      Make(parent, R"({"anchorMin": [1, 1], "anchorMax": [1, 1], "anchoredPosition": [-5, -5]})");
  child->SetParent(other, Keep::World);
  // The anchor of the child was the corner (200, 150) and is now (550, 50). To stay at (195, 145)
  // its anchored position must become (-355, 95); Keep::Local then keeps those numbers and lets
  // the place change.
  EXPECT_EQ(Vec2(child->Position()), (Vec2{195, 145}));
  EXPECT_EQ(Rect::Of(*child)->AnchoredPosition(), (Vec2{-355, 95}));
  child->SetParent(parent, Keep::Local);
  EXPECT_EQ(Rect::Of(*child)->AnchoredPosition(), (Vec2{-355, 95}));
}

TEST_F(RectTest, TheCanvasFitsAnyScreen) {
  const struct {
    int width, height;
    Vec2 canvas;
  } cases[] = {
      {1280, 720, {1280, 720}}, {2400, 1080, {1600, 720}}, {960, 540, {1280, 720}}, {1024, 768, {1280, 960}}};
  // The smaller of width / 1280 and height / 720 is the scale, so neither side of the canvas falls
  // below 1280 x 720: 2400 x 1080 gives 1.5 and 1600 x 720, and 1024 x 768 gives 0.8 and 1280 x
  // 960.
  for (const auto& c : cases) {
    SCOPED_TRACE(c.width);
    Screen screen({.headless = true, .width = c.width, .height = c.height});
    Ui ui;
    const Ref<Object> canvas = world.Create("canvas");
    canvas->Add<Canvas>();
    const Vec2 size = Rect::Of(*canvas)->Size();
    EXPECT_NEAR(size.x, c.canvas.x, 0.01);
    EXPECT_NEAR(size.y, c.canvas.y, 0.01);
    const Ref<Object> corner = Make(canvas, R"({"anchorMin": [1, 1], "anchorMax": [1, 1]})");
    EXPECT_NEAR(corner->Position().y, 5, 1e-4);
    const Vec2 pixel = ui.ScreenPoint(*corner);
    EXPECT_NEAR(pixel.x, c.width, 0.01);
    EXPECT_NEAR(pixel.y, c.height, 0.01);
    EXPECT_NEAR(ui.FromScreen(pixel).x, corner->Position().x, 1e-4);
    corner->SetPosition(Vec2{0, 0.7f});
    // The screen is 10 units high, so 0.7 is 0.07 of the height above the middle, while the anchor
    // is 0.5 of it above.
    EXPECT_NEAR(Rect::Of(*corner)->AnchoredPosition().y, c.canvas.y * (0.07f - 0.5f), 0.01);
    // The world outlives the screen and the ui of this round, so the canvas goes while both still
    // exist.
    canvas->DestroyNow();
  }
}

TEST_F(RectTest, LinesOfChildrenSettleAtOnce) {
  const Ref<Object> list = Make(parent, R"({"sizeDelta": [200, 0], "pivot": [0.5, 1]})");
  const Ref<VerticalLayout> layout = Lay<VerticalLayout>(
      list, R"({"padding": [10, 5, 10, 5], "spacing": 4, "fills": true, "fitsHeight": true})");
  const Ref<Object> first = Make(list, R"({"sizeDelta": [50, 30]})");
  const Ref<Object> hidden = Make(list, R"({"sizeDelta": [50, 1000]})");
  hidden->SetActive(false);
  const Ref<Object> row = Make(list, R"({"sizeDelta": [50, 40]})");
  // The hidden child adds neither its 1000 nor a gap.
  EXPECT_EQ(layout->PreferredSize().y, 5 + 30 + 4 + 40 + 5);

  Lay<HorizontalLayout>(row, R"({"spacing": 10, "alignX": "Right"})");
  const Ref<Object> cell = Make(row, R"({"sizeDelta": [20, 40]})");
  const Ref<Object> growing = Make(row, R"({"sizeDelta": [20, 40]})");
  FromJson(*growing->Add<LayoutItem>(), Json::Parse(R"({"grow": 1})"), nullptr, "test");
  // The list comes first because it widens the row from 50 to 180. The cell takes 20 and the gap
  // 10, which leaves 150 for the growing child and nothing for alignX to shift. A further child of
  // 30 with its gap leaves 110.
  layout->Arrange();
  row->Get<HorizontalLayout>()->Arrange();
  EXPECT_EQ(Rect::Of(*list)->Size().y, 84);
  ExpectBox(Rect::Of(*first)->InParent(), -90, -35, 90, -5);
  ExpectBox(Rect::Of(*cell)->InParent(), -90, -20, -70, 20);
  ExpectBox(Rect::Of(*growing)->InParent(), -60, -20, 90, 20);

  Make(row, R"({"sizeDelta": [30, 40]})");
  row->Get<HorizontalLayout>()->Arrange();
  ExpectBox(Rect::Of(*growing)->InParent(), -60, -20, 50, 20);  // gives room again
}

TEST_F(RectTest, GridsWrapAndTellTheirHeight) {
  const Ref<Object> bag = Make(parent, R"({"sizeDelta": [230, 100], "pivot": [0, 1]})");
  const Ref<GridLayout> grid =
      Lay<GridLayout>(bag, R"({"cellSize": [50, 40], "spacing": [10, 10], "padding": 5})");
  Ref<Object> last;
  for (int i = 0; i < 7; ++i) last = Make(bag, "{}");
  // Inside the padding 220 are left: three cells with two gaps take 170, a fourth would need 230.
  // Seven cells thus make three rows, and the last one stands alone in the third.
  EXPECT_EQ(grid->PreferredSize(), (Vec2{180, 3 * 50 - 10 + 10}));
  grid->Arrange();
  ExpectBox(Rect::Of(*last)->InParent(), 5, -145, 55, -105);
  // Now 290 are left, exactly five cells and four gaps, so the last cell becomes the second of the
  // second row.
  Rect::Of(*bag)->SetSize({300, 100});  // arranged again by that alone
  ExpectBox(Rect::Of(*last)->InParent(), 65, -95, 115, -55);
}

}  // namespace
}  // namespace seaside
