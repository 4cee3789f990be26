#include "front/StartSceneUIManager.h"

#include "core/ArchiveManager.h"
#include "core/ConfigManager.h"
#include "core/TotalGameManager.h"
#include "engine/Engine.h"
#include "engine/scene/Fields.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "front/StartSceneManager.h"
#include "ui/CommonUIUtils.h"

namespace seaside {

namespace {
const ComponentType type = ComponentType::Of<StartSceneUIManager>("StartSceneUIManager");
}

void StartSceneUIManager::Init() {
  btn_new_game->onClick.Add(this, [] {
    ArchiveManager::instance->_thisSelectCacheDataFile = nullptr;
    ConfigManager::instance->CreateArchiveUUID();
    StartSceneManager::instance->EnterScene();
  });
  btn_continue->onClick.Add(this, [this] {
    loadCahceDataPanel->SelectFirstCacheData();
    StartSceneManager::instance->EnterScene();
  });
  btn_exit->onClick.Add(this, [] { Engine::Quit(); });
  loadCahceDataPanel->Init();

  TotalGameManager& top = *TotalGameManager::instance;
  txt_version->SetText(top.VersionId());
  top.InitSDK();
  top.GetVersionFromServer();
  if (ConfigManager::HasPrivacyConsent()) top.CheckCanAutoTaptapLogin();
}

void StartSceneUIManager::OnTapLoginFinished() { ArchiveManager::instance->SyncCloudSave(); }

void StartSceneUIManager::ShowQuickMsg(std::string_view text) { CommonUIUtils::AddQuickMsg(text, 2); }

void StartSceneUIManager::Describe(Fields& fields) {
  fields("btn_continue", btn_continue);
  fields("btn_new_game", btn_new_game);
  fields("btn_exit", btn_exit);
  fields("txt_version", txt_version);
  fields("loadCahceDataPanel", loadCahceDataPanel);
}

}  // namespace seaside
