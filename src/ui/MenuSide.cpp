#include "ui/MenuSide.h"

#include "core/Game.h"
#include "engine/draw/Camera.h"
#include "engine/draw/Screen.h"
#include "engine/ui/Rect.h"
#include "player/PlayerController.h"

namespace seaside {

namespace {
constexpr float kOnTheRight = 600, kOnTheLeft = 160;  // canvas pixels from the middle
constexpr float kFarRight = 0.67f;                    // as a share of the screen's width
}  // namespace

void KeepMenuOffThePlayer(Rect& menu) {
  const Ref<Camera> camera = Camera::Main();
  const bool isInTheWay = camera && camera->ToScreen(Hero().Host().Position()).x >
                                        kFarRight * static_cast<float>(Screen::instance().Width());
  menu.SetAnchoredPosition({isInTheWay ? kOnTheLeft : kOnTheRight, menu.AnchoredPosition().y});
}

}  // namespace seaside
