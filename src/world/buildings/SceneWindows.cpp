/*
 * Stores which place lies behind a window and updates what the scenes show when its trigger flag
 * is set.
 */
#include "world/buildings/SceneWindows.h"

#include "engine/scene/Fields.h"
#include "world/BaseSceneManager.h"

namespace seaside {

REGISTER_COMPONENT(SceneWindows);

void SceneWindows::SetIsInTriggered(bool isTriggered) {
  _isInTriggered = isTriggered;
  BaseSceneManager::instance->UpdateSceenShowStatus();
}

void SceneWindows::Describe(Fields& fields) { FIELDS(_scene_id); }

}  // namespace seaside
