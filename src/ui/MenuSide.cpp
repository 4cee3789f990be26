/*
 * Works out where things stand on the screen so that characters, marks and menus don't cover each
 * other. World positions pass through the main camera into interface units, and the results come
 * back as a box, a sideways distance or a menu position. OnScreen and WayIntoView use the camera's
 * present view, while KeepMenuOffTalkers asks NCamera where people would be in view. No state is
 * kept between calls.
 */
#include "ui/MenuSide.h"

#include "characters/state/PlayerState.h"
#include "core/Game.h"
#include "dialog/ShowSystem.h"
#include "engine/draw/Camera.h"
#include "engine/draw/Screen.h"
#include "engine/ui/Rect.h"
#include "engine/ui/Ui.h"
#include "player/NCamera.h"
#include "player/PlayerController.h"
#include "player/tools/HI_Yugan.h"
#include "ui/UIManager.h"
#include "ui/UIPanelIndex.h"
#include "ui/widgets/GButton.h"

#include <algorithm>
#include <cmath>

namespace seaside {

namespace {
constexpr float kOnTheRight = 600, kOnTheLeft = 160;  // canvas pixels from the middle
constexpr float kHalfFigure = 50;                     // canvas pixels
constexpr float kTalkingDistance = 1, kNear = 4;      // units
constexpr Vec2 kFigure{0.8f, 1.8f};                   // units
constexpr float kEdge = 0.15f;                        // units between a mark and what it keeps away from

Vec2 OnScreen(Vec2 world) { return Ui::instance().FromScreen(Camera::Main()->ToScreen(world)); }

}  // namespace

Box OnScreen(const PawnController& character) {
  // The position is the middle of the feet: at (3, 0) the figure spans x 2.6 to 3.4 and y 0 to
  // 1.8.
  const Vec2 feet = character.Host().Position();
  Box seen{feet - Vec2(kFigure.x / 2, 0), feet + Vec2(kFigure.x / 2, kFigure.y)};
  const auto* rod = dynamic_cast<const HI_Yugan*>(character.THandedItem().Get());
  if (rod && rod->IsAtWater()) {
    const Box reach = rod->Reach();
    seen.Include(reach.min);
    seen.Include(reach.max);
  }
  return {OnScreen(seen.min), OnScreen(seen.max)};
}

float WayIntoView(const Box& mark) {
  const Ref<Camera> camera = Camera::Main();
  // This must come before the first OnScreen, which uses the main camera without a test.
  if (!camera) return 0;
  const Box view = camera->View();
  float least = view.min.x + kEdge, most = view.max.x - kEdge;
  const Box shown{OnScreen(mark.min), OnScreen(mark.max)};
  // Interface units per world unit. If 20 world units are shown across 40 interface units, this is
  // 2, and a row that begins 10 interface units from the left edge begins 5 world units from it.
  const float unit = (OnScreen(view.max).x - OnScreen(view.min).x) / view.Size().x;
  const auto avoid = [&](const char* panel) {
    for (const Ref<GButton>& row : UIManager::instance->GetPanel(panel)->Host().AllBelow<GButton>()) {
      const Box box = Rect::Of(row->Host())->World();
      // Rows wholly above or below the mark can't cover it, however far they reach sideways.
      // Touching edges count as apart.
      if (box.max.y <= shown.min.y || box.min.y >= shown.max.y) continue;
      const Vec2 ends{view.min.x + (box.min.x - OnScreen(view.min).x) / unit,
                      view.min.x + (box.max.x - OnScreen(view.min).x) / unit};
      // A row whose middle is left of the view's centre raises the left limit; another lowers the
      // right limit.
      if ((ends.x + ends.y) / 2 < view.Center().x)
        least = std::max(least, ends.y + kEdge);
      else
        most = std::min(most, ends.x - kEdge);
    }
  };
  avoid(UIPanelIndex::MainScreenTaskPanel);
  avoid(UIPanelIndex::MainScreenInteractPanel);
  // Positive is to the right. With limits 1 and 9, a mark from 0.4 to 2 gets 0.6, and one from 8
  // to 10 gets -1. A mark that passes both limits gets the sum of the two pulls.
  return std::max(least - mark.min.x, 0.f) + std::min(most - mark.max.x, 0.f);
}

void KeepMenuOffTalkers(Rect& menu, const Ref<PlayerState>& other) {
  float player = Hero().Host().Position().x;
  const float there = other ? other->Host().Position().x : player;
  const bool talks = there != player && std::abs(there - player) < kNear;
  // He may still walk up to them, but not in a cut-scene.
  if (talks && !ShowSystem::instance->IsInShow())
    player = there + std::copysign(kTalkingDistance, player - there);
  // With the player at 0 and the other at 3, the player counts as standing at 2, so left is 2 and
  // right is 3. The braces choose the overload of minmax that returns copies.
  const auto [left, right] = std::minmax({player, talks ? there : player});
  const float halfScreen = static_cast<float>(Screen::instance().Width()) / 2;
  const auto onCanvas = [&](float x) {  // the camera may still come closer
    // On a screen 1920 pixels wide, a place of 0 gives pixel 960 and 0.5 gives 1440.
    const Vec2 pixel{halfScreen * (1 + NCamera::instance->PlaceInView(x, player)), 0};
    return menu.Host().Parent()->ToLocal(Ui::instance().FromScreen(pixel)).x;
  };
  // The pivot is the right edge, so a menu 400 wide at 600 begins at 200. It covers someone whose
  // middle is beyond 150, and then its right edge goes 50 left of the leftmost person, but no
  // further right than 160.
  const bool covers = onCanvas(right) + kHalfFigure > kOnTheRight - menu.Size().x;
  menu.SetAnchoredPosition(
      {covers ? std::min(onCanvas(left) - kHalfFigure, kOnTheLeft) : kOnTheRight, menu.AnchoredPosition().y});
}

}  // namespace seaside
