/*
 * Shows the street outside on a window inside a player's house. InitFunc goes from the building
 * above the window to the scene where its building item stands, registers the window for that
 * scene and puts the camera's target on the sprite. updatePos then shifts the sprite by where the
 * window hangs in the room, again once placing is finished. OnRemovePlaced takes the window off
 * the manager's list.
 */
#include "world/SceneDynamicWindow.h"

#include "engine/base/Numbers.h"
#include "engine/draw/Camera.h"
#include "engine/draw/Picture.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/scene/Fields.h"
#include "homes/HouseState.h"
#include "world/BaseSceneManager.h"
#include "world/SceneWindows.h"

namespace seaside {

namespace {

REGISTER_COMPONENT(SceneDynamicWindow);

// A room without width or height counts as share 0 instead of dividing by zero.
float ShareOf(float from, float size, float value) { return size == 0 ? 0 : Clamp01((value - from) / size); }

}  // namespace

void SceneDynamicWindow::InitFunc() {
  SceneItem::InitFunc();
  const Ref<HouseState_Building> building = Host().GetAbove<HouseState_Building>();
  const Ref<SceneWindows> window = Host().Get<SceneWindows>();
  // Leaving here or at the next check means the window is never registered.
  if (!building || !building->_buildingItem || !window) return;
  BaseSceneManager& scenes = *BaseSceneManager::instance;
  const Ref<BaseScene> outside = scenes.GetSceneItemScene(building->_buildingItem);
  if (!outside || !outside->WindowCam()) return;
  window->SetSceneId(outside->SceneId());
  scenes.AddSceneWindow(window);
  const Ref<SpriteRenderer> view = _window_sprite_obj ? _window_sprite_obj->Get<SpriteRenderer>() : nullptr;
  // From here on the window stays registered, even if it has no sprite to show the view on.
  if (!view || !outside->WindowCam()->GetTarget()) return;
  // The name holds the scene's id, so windows onto the same scene share one picture name.
  view->SetSprite(
      &Pictures::instance().Set("window_" + outside->SceneId(), outside->WindowCam()->GetTarget()));
  updatePos();
}

// What one sees moves against the window: from the right end of the room one sees the left of the street.
void SceneDynamicWindow::updatePos() {
  const Ref<HouseState_Building> building = Host().GetAbove<HouseState_Building>();
  const Ref<BaseScene> room = building ? building->Host().Get<BaseScene>() : nullptr;
  if (!room || !_window_sprite_obj) return;
  const WorldRect area = room->SceneRect_World(), &range = _window_sprite_obj_range;
  const Vec2 pos = Host().Position();
  // In a room from x = 0 to 10, a window at 8 has share 0.8; with a range from -1 and a width of
  // 2, the picture goes to -1 + 0.2 * 2 = -0.6.
  _window_sprite_obj->SetLocalPosition({range.x + (1 - ShareOf(area.x, area.width, pos.x)) * range.width,
                                        range.y + (1 - ShareOf(area.y, area.height, pos.y)) * range.height});
}

void SceneDynamicWindow::OnPlaceFinished() {
  SceneItem::OnPlaceFinished();
  updatePos();
}

void SceneDynamicWindow::OnRemovePlaced() {
  SceneItem::OnRemovePlaced();
  BaseSceneManager::instance->RemoveSceneWindow(Host().Get<SceneWindows>());
}

void SceneDynamicWindow::Describe(Fields& fields) {
  SceneItem::Describe(fields);
  fields("_window_sprite_obj", _window_sprite_obj);
  fields("_window_sprite_obj_range", _window_sprite_obj_range);
}

}  // namespace seaside
