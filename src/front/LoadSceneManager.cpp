/*
 * Loads mainscene in the background while it shows the percentage and changes a random tip at
 * intervals. The handle of the load is kept in TotalGameManager, and OnStart has to store it
 * before the routine starts, since the routine takes it from there.
 */
#include "front/LoadSceneManager.h"

#include "core/GText.h"
#include "core/TotalGameManager.h"
#include "engine/base/Log.h"
#include "engine/base/Random.h"
#include "engine/scene/Fields.h"
#include "engine/time/Time.h"
#include "engine/ui/Label.h"
#include "tables/TipConfig.h"

namespace seaside {

REGISTER_COMPONENT(LoadSceneManager);

void LoadSceneManager::OnStart() {
  TotalGameManager::instance->SetTLoadSceneHandle(
      Scenes::instance().Load("mainscene", /*activateWhenReady=*/false));
  Routines::Start(this, LoadingScene());
  updateDownTxt();
}

Routine LoadSceneManager::LoadingScene() {
  const std::shared_ptr<SceneLoad> load = TotalGameManager::instance->TLoadSceneHandle();
  while (load->GetStatus() == SceneLoad::Status::Running) {
    // The cast cuts off the fraction: 0.456 shows as 45%.
    txt_progress->SetText(std::to_string(static_cast<int>(load->Progress() * 100)) + "%");
    co_await EndOfFrame();
  }
  if (load->GetStatus() == SceneLoad::Status::Failed) {
    Log::Error("the town can't be loaded");
    Scenes::instance().Switch("start_scene");
    // Without this, the routine would go on to activate the failed load.
    co_return;
  }
  load->Activate();
}

void LoadSceneManager::OnFrame() {
  _accDownTxtTime += Time::instance().Frame();
  if (_accDownTxtTime > _setDownTxtTime) updateDownTxt();
}

void LoadSceneManager::updateDownTxt() {
  // Resetting the time here gives the tip its full time even if the call came from elsewhere.
  _accDownTxtTime = 0;
  const int tip = Random::Int(0, static_cast<int>(TipConfig::GetKeys().size()));
  txt_down->SetText(GText::GetLocalizeText(TipConfig::GetData(tip)->Name));
}

void LoadSceneManager::Describe(Fields& fields) { FIELDS(txt_progress, txt_down, _setDownTxtTime); }

}  // namespace seaside
