/*
 * Loads start_scene during the logo but holds it back until LoadMainScene sets _canChangeScene;
 * from then on, OnFrame tells the stored load to activate.
 */
#include "front/LogoSceneManager.h"

#include "core/TotalGameManager.h"
#include "engine/scene/Fields.h"

namespace seaside {

REGISTER_COMPONENT(LogoSceneManager);

void LogoSceneManager::OnStart() {
  TotalGameManager::instance->SetTLoadSceneHandle(
      Scenes::instance().Load("start_scene", /*activateWhenReady=*/false));
}

void LogoSceneManager::OnFrame() {
  if (_canChangeScene) TotalGameManager::instance->TLoadSceneHandle()->Activate();
}

void LogoSceneManager::Describe(Fields& fields) {
  FIELDS(_canChangeScene);
  fields.Call("LoadMainScene", [this] { LoadMainScene(); });
}

}  // namespace seaside
