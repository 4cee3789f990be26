#include "front/LoadCachedataPanel.h"

#include "core/ArchiveManager.h"
#include "engine/ui/Button.h"
#include "front/StartSceneUIManager.h"

namespace seaside {

namespace {
const ComponentType type = ComponentType::Of<LoadCachedataPanel>("LoadCachedataPanel");
}

void LoadCachedataPanel::Init() {
  ArchiveManager::instance->ReGetCacheDataFiles();
  OnLoadCloudSaveFinished();
}

void LoadCachedataPanel::SelectFirstCacheData() {
  const auto slots = ArchiveManager::instance->GetAllCacheDataFileList();
  ArchiveManager::instance->_thisSelectCacheDataFile = slots.empty() ? nullptr : slots.front();
}

void LoadCachedataPanel::OnLoadCloudSaveFinished() {
  const bool hasSlots = !ArchiveManager::instance->GetAllCacheDataFileList().empty();
  StartSceneUIManager::instance->btn_continue->Host().SetActive(hasSlots);
}

}  // namespace seaside
