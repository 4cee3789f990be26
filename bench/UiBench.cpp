/*
 * Measures a list of 300 item cells, at rest or scrolled on each frame. ListFrame builds a
 * headless engine, a canvas and the list, and fills the cells from ItemConfig. At rest, only the
 * engine's frame is timed. When scrolled, the call also moves the list and paints the interface
 * into a small target.
 */
#include "Bench.h"
#include "engine/Engine.h"
#include "engine/assets/Templates.h"
#include "engine/draw/BatchPainter.h"
#include "engine/draw/Screen.h"
#include "engine/scene/Fields.h"
#include "engine/scene/World.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/Rect.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/Ui.h"
#include "tables/ItemConfig.h"

namespace seaside {
namespace {

// A frame with 300 cells in a list, drawn or not.
double ListFrame(bool isScrolled) {
  Engine::Options options;
  options.screen.headless = true;
  options.screen.width = 128;  // all that drawing costs but the pixels themselves
  options.screen.height = 72;
  Engine engine(options);
  ItemConfig::Init();
  const Ref<Object> canvas = World::instance().Create("canvas");
  canvas->Add<Rect>();
  canvas->Add<Canvas>();
  const Ref<Object> list = Templates::instance().Create("kit_list", canvas);
  Rect::Of(*list)->SetSize({800, 560});
  const Ref<Object> content = list->FindBelow("content");
  // Added by its name and held as a plain Component, so its fields are set through JSON.
  const Ref<Component> grid = content->Add("GridLayout");
  FromJson(*grid, Json::Parse(R"({"cellSize": [88, 88], "spacing": [8, 8], "fitsHeight": true})"), nullptr,
           "");
  // Moves on by one row with each cell, so the table must have at least 300 rows.
  auto item = ItemConfig::Rows().begin();
  for (int i = 0; i < 300; ++i, ++item) {
    const Ref<Object> cell = Templates::instance().Create("ItemShowCell", content);
    cell->FindBelow("img_icon")->Get<Image>()->SetSprite(item->Sprite());
    cell->FindBelow("txt_count")->Get<Label>()->SetText(item->ID + " " + std::to_string(i * 33));
  }
  const Ref<ScrollView> view = list->Get<ScrollView>();
  const Target target(128, 72);
  BatchPainter painter;
  float share = 0;
  return Milliseconds([&] {
    // Goes from 0.05 up in steps of 0.05 and back to 0 once past 1, so each frame shows another
    // part.
    if (isScrolled) view->ScrollTo({0, share = share > 1 ? 0 : share + 0.05f});
    engine.RunFrame(1 / 60.f);
    if (!isScrolled) return;
    // Painted again for as long as LoadMissing returns true.
    do {
      painter.Begin(Screen::instance().GetDevice(), target.Page(), target.Width(), target.Height());
      Ui::instance().Draw(painter);
      painter.End();
    } while (painter.LoadMissing());
  });
}

const Bench idle{"interface: frame with a list of 300 cells", "ms", 0.02, [] { return ListFrame(false); }};
const Bench scrolled{"interface: the same scrolled and drawn", "ms", 1, [] { return ListFrame(true); }};

}  // namespace
}  // namespace seaside
