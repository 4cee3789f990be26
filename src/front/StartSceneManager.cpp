#include "front/StartSceneManager.h"

#include "core/ArchiveManager.h"
#include "core/ClockManager.h"
#include "core/ConfigManager.h"
#include "engine/assets/Scenes.h"
#include "engine/time/Time.h"
#include "front/StartSceneUIManager.h"
#include "tables/ItemConfig.h"
#include "world/DayLightManager.h"

namespace seaside {

namespace {
const ComponentType type = ComponentType::Of<StartSceneManager>("StartSceneManager");
}

void StartSceneManager::Init() {
  ItemConfig::Init();
  ClockManager::instance->Init();
  DayLightManager::instance->Init();
  DayLightManager::instance->StartUse();
  ConfigManager::instance->SolveGameConfig();
  StartSceneUIManager::instance->Init();
}

void StartSceneManager::OnFrame() { ClockManager::instance->Tick(Time::instance().Frame()); }

void StartSceneManager::EnterScene() {
  ArchiveManager::instance->CancelCloudSaveSync();
  Scenes::instance().Switch("load_scene");
}

}  // namespace seaside
