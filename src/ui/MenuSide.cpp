#include "ui/MenuSide.h"

#include "core/Game.h"
#include "engine/draw/Camera.h"
#include "engine/draw/Screen.h"
#include "engine/ui/Rect.h"
#include "engine/ui/Ui.h"
#include "player/PlayerController.h"
#include "player/tools/HI_Yugan.h"

namespace seaside {

namespace {
constexpr float kOnTheRight = 600, kOnTheLeft = 160;  // canvas pixels from the middle
constexpr float kFarRight = 0.67f;                    // as a share of the screen's width
constexpr Vec2 kFigure{0.8f, 1.8f};                   // units
}  // namespace

Box OnScreen(const PawnController& character) {
  const Vec2 feet = character.Host().Position();
  Box seen{feet - Vec2(kFigure.x / 2, 0), feet + Vec2(kFigure.x / 2, kFigure.y)};
  if (const auto* rod = dynamic_cast<const HI_Yugan*>(character.THandedItem().Get())) {
    const Box reach = rod->Reach();
    seen.Include(reach.min);
    seen.Include(reach.max);
  }
  const auto place = [](Vec2 world) { return Ui::instance().FromScreen(Camera::Main()->ToScreen(world)); };
  return {place(seen.min), place(seen.max)};
}

void KeepMenuOffThePlayer(Rect& menu) {
  const Ref<Camera> camera = Camera::Main();
  const bool isInTheWay = camera && camera->ToScreen(Hero().Host().Position()).x >
                                        kFarRight * static_cast<float>(Screen::instance().Width());
  menu.SetAnchoredPosition({isInTheWay ? kOnTheLeft : kOnTheRight, menu.AnchoredPosition().y});
}

}  // namespace seaside
