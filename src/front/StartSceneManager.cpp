/*
 * Sets up the title scene, drives the clock each frame and leaves for the game once. Init starts
 * the tables, clock and daylight before the figures and windows, and the menu comes late because
 * its Init reads the language from ConfigManager.
 */
#include "front/StartSceneManager.h"

#include "core/ConfigManager.h"
#include "core/save/ArchiveManager.h"
#include "core/time/ClockManager.h"
#include "engine/assets/Scenes.h"
#include "engine/scene/Fields.h"
#include "engine/time/Time.h"
#include "farm/animals/FishContainer.h"
#include "front/NielianPanel.h"
#include "front/ShowPawn.h"
#include "front/StartSceneUIManager.h"
#include "tables/ItemConfig.h"
#include "world/sky/DayLightManager.h"

namespace seaside {

REGISTER_COMPONENT(StartSceneManager);

void StartSceneManager::Init() {
  ItemConfig::Init();
  ClockManager::instance->Init();
  DayLightManager::instance->Init();
  DayLightManager::instance->StartUse();
  _fishContainer->Init();
  ConfigManager::instance->SolveGameConfig();
  _show_pawn_0->OnPlay();
  _show_pawn_2->OnPlay();
  StartSceneUIManager::instance->Init();
  _nielianPanel->Init();
}

void StartSceneManager::OnFrame() { ClockManager::instance->Tick(Time::instance().Frame()); }

void StartSceneManager::EnterScene() {
  if (_isLeaving) return;
  _isLeaving = true;
  ArchiveManager::instance->CancelCloudSaveSync();
  // Without a selected save this is a new game, which begins at the pier; OpenCreator in the title
  // menu clears the selection for that.
  Scenes::instance().Switch(ArchiveManager::instance->_thisSelectCacheDataFile ? "load_scene" : "pier_scene");
}

void StartSceneManager::Describe(Fields& fields) {
  FIELDS(_fishContainer, _show_pawn_0, _show_pawn_1, _show_pawn_2, _nielianPanel);
}

}  // namespace seaside
