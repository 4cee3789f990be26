/*
 * Caches scene objects in static references that are tested on each call and looked up again when
 * empty.
 */
#include "core/GlobalRefs.h"

#include "engine/draw/Camera.h"
#include "engine/scene/World.h"
#include "ui/UIManager.h"

namespace seaside {

Ref<Object> GlobalRefs::GameStone() {
  if (!gameStone) gameStone = World::instance().Find("GameStone");
  return gameStone;
}

Ref<Object> GlobalRefs::PanelCanvas() {
  // Null while there is no UIManager.
  if (!panelCanvas && UIManager::instance) panelCanvas = UIManager::instance->Host();
  return panelCanvas;
}

Ref<Camera> GlobalRefs::SceneCam() {
  // Stays null if the object or its camera is missing; the next call then searches again.
  if (!sceneCam)
    if (const Ref<Object> object = World::instance().Find("SceneCam")) sceneCam = object->Get<Camera>();
  return sceneCam;
}

Ref<Object> GlobalRefs::ResourcePool() {
  if (!resourcePool) resourcePool = World::instance().Find("resourcePool");
  return resourcePool;
}

}  // namespace seaside
