/*
 * Shows the place around a player-built house in the windows of its interior. LookOut finds that
 * place through the house's building item, registers the window with the scene manager and uses
 * the target of the place's window camera as the picture. updatePos then shifts the picture
 * according to where the window is in the room, and PaneView cuts it off at the pane. Placing or
 * moving the window shifts the picture again, and removing it takes the window out of the manager.
 */
#include "world/buildings/SceneDynamicWindow.h"

#include "engine/base/Numbers.h"
#include "engine/draw/Camera.h"
#include "engine/draw/Painter.h"
#include "engine/draw/Picture.h"
#include "engine/scene/Fields.h"
#include "homes/HouseState.h"
#include "world/BaseSceneManager.h"
#include "world/buildings/SceneWindows.h"

namespace seaside {

namespace {

REGISTER_COMPONENT(SceneDynamicWindow);
REGISTER_COMPONENT(PaneView);

// Tells how far the value lies along a stretch, from 0 to 1. From 10 with size 20, the value 15
// gives 0.25. A size of 0 gives 0 instead of a division by zero.
float ShareOf(float from, float size, float value) { return size == 0 ? 0 : Clamp01((value - from) / size); }

}  // namespace

void SceneDynamicWindow::InitFunc() {
  SceneItem::InitFunc();
  // The search may return the window itself, whose Init must not be started again from within its
  // own.
  for (const Ref<SceneItem>& part : Host().AllBelow<SceneItem>())
    if (part.Get() != this) part->Init();
}

// Looks out only when its room is shown: while a save is loaded, the window isn't in the room yet.
void SceneDynamicWindow::UpdateOwningSceneIsShowStatus() {
  if (OwningSceneIsShow()) LookOut();
}

void SceneDynamicWindow::LookOut() {
  const Ref<HouseState_Building> building = Host().GetAbove<HouseState_Building>();
  const Ref<SceneWindows> window = Host().Get<SceneWindows>();
  if (!building || !building->_buildingItem || !window) return;
  BaseSceneManager& scenes = *BaseSceneManager::instance;
  const Ref<BaseScene> outside = building->_buildingItem->Host().GetAbove<BaseScene>();
  if (!outside || !outside->WindowCam()) return;
  window->SetSceneId(outside->SceneId());
  // The window is registered even if there is no picture to show, since the checks for the picture
  // come later.
  scenes.AddSceneWindow(window);
  const Ref<SpriteRenderer> view = _window_sprite_obj ? _window_sprite_obj->Get<SpriteRenderer>() : nullptr;
  if (!view || !outside->WindowCam()->GetTarget()) return;
  // The name is made from the place's id, so windows that look at the same place use the same
  // picture entry.
  view->SetSprite(
      &Pictures::instance().Set("window_" + outside->SceneId(), outside->WindowCam()->GetTarget()));
  updatePos();
}

// The view moves opposite to the window: at the right end of the room it shows the left part of the place.
void SceneDynamicWindow::updatePos() {
  const Ref<HouseState_Building> building = Host().GetAbove<HouseState_Building>();
  const Ref<BaseScene> room = building ? building->Host().Get<BaseScene>() : nullptr;
  if (!room || !_window_sprite_obj) return;
  const WorldRect area = room->SceneRect_World(), &range = _window_sprite_obj_range;
  const Vec2 pos = Host().Position();
  // With a range from x -1 and a width of 2, a window at a quarter of the room gives -1 + 0.75 * 2
  // = 0.5.
  _window_sprite_obj->SetLocalPosition({range.x + (1 - ShareOf(area.x, area.width, pos.x)) * range.width,
                                        range.y + (1 - ShareOf(area.y, area.height, pos.y)) * range.height});
}

void SceneDynamicWindow::OnPlaceFinished() {
  SceneItem::OnPlaceFinished();
  updatePos();
  BaseSceneManager::instance->UpdateSceenShowStatus();  // the night and the rain behind the new pane
}

void SceneDynamicWindow::OnMoveFinished(Vec3 previousPosition) {
  SceneItem::OnMoveFinished(previousPosition);
  updatePos();
}

void SceneDynamicWindow::OnRemovePlaced() {
  SceneItem::OnRemovePlaced();
  const Ref<SceneWindows> window = Host().Get<SceneWindows>();
  // Taken out first, because SetIsInTriggered updates what is shown, and this window should no
  // longer count then.
  BaseSceneManager::instance->RemoveSceneWindow(window);
  if (window) window->SetIsInTriggered(false);
}

void SceneDynamicWindow::Describe(Fields& fields) {
  SceneItem::Describe(fields);
  FIELDS(_window_sprite_obj, _window_sprite_obj_range);
}

void PaneView::Draw(Painter& painter, Color light) {
  // The clip is centred on the parent because updatePos moves the picture itself. A pane of 2 by 1
  // around (5, 3) lets through the area from (4, 2.5) to (6, 3.5).
  const Vec2 middle = Host().Parent()->Position();
  painter.PushClip({middle - _paneSize * 0.5f, middle + _paneSize * 0.5f});
  SpriteRenderer::Draw(painter, light);
  painter.PopClip();
}

void PaneView::Describe(Fields& fields) {
  SpriteRenderer::Describe(fields);
  FIELDS(_paneSize);
}

}  // namespace seaside
