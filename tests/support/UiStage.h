#pragma once
#include "engine/input/Input.h"
#include "engine/scene/World.h"
#include "engine/time/Sequence.h"
#include "engine/time/Time.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "engine/ui/Ui.h"

#include <gtest/gtest.h>

namespace seaside {

// A canvas of 1280 x 720 with widgets, and functions that move and press the mouse. Nothing is drawn.
struct UiStage : testing::Test {
  Time time;
  Input input;
  Ui ui;
  World world;
  Ref<Object> canvas = world.Create("canvas");
  std::string heard;

  UiStage() { canvas->Add<Canvas>(); }
  ~UiStage() override { Sequence::KillAll(); }

  void Frame(int count = 1) {
    for (int i = 0; i < count; ++i) {
      time.BeginFrame(1 / 60.f);
      ui.RunFrame();
      world.RunFrame();
      world.RunLateFrame();
      Sequence::RunAll();
      world.EndFrame();
      input.EndFrame();
    }
  }
  // Adds a widget whose middle is at a pixel of the screen.
  Ref<Object> Add(const std::string& name, Vec2 middle, Vec2 size = {100, 100},
                  Ref<Object> parent = nullptr) {
    const Ref<Object> object = world.Create(name, parent ? parent : canvas);
    object->Add<Image>();
    Rect::Of(*object)->SetSize(size);
    object->SetPosition(ui.FromScreen(middle));
    return object;
  }
};

}  // namespace seaside
