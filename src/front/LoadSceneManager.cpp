#include "front/LoadSceneManager.h"

#include "core/TotalGameManager.h"
#include "engine/scene/Fields.h"
#include "engine/ui/Label.h"

namespace seaside {

namespace {
const ComponentType type = ComponentType::Of<LoadSceneManager>("LoadSceneManager");
}

void LoadSceneManager::OnStart() {
  TotalGameManager::instance->SetTLoadSceneHandle(Scenes::instance().Load("mainscene", true));
}

void LoadSceneManager::OnFrame() {
  const SceneLoad& load = *TotalGameManager::instance->TLoadSceneHandle();
  if (load.GetStatus() == SceneLoad::Status::Running)
    txt_progress->SetText(std::to_string(static_cast<int>(load.Progress() * 100)) + "%");
}

void LoadSceneManager::Describe(Fields& fields) { fields("txt_progress", txt_progress); }

}  // namespace seaside
