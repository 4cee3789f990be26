/*
 * Runs one game from start to end by driving the other managers in a set order. Init makes this
 * game's own managers and prepares the shared ones, LoadInGameRes loads panels and resources,
 * StartGame starts the managers and reads the save, OnFrame ticks some of them, and EndGame stops
 * the game and releases the resources. Managers reached by instance live elsewhere; those made by
 * Make are held by this object.
 */
#include "core/InGameManager.h"

#include "characters/DeadManager.h"
#include "characters/PawnGenerator.h"
#include "characters/PawnManager.h"
#include "core/GameDataManager.h"
#include "core/IngameCellManager.h"
#include "core/MessageDispatcher.h"
#include "core/TotalGameManager.h"
#include "core/audio/BGMManager.h"
#include "core/resources/AsyncHandleManager.h"
#include "core/resources/ResourceManager.h"
#include "core/save/ArchiveManager.h"
#include "core/time/ClockManager.h"
#include "core/time/DurationEffectManager.h"
#include "dialog/DialogContentManager.h"
#include "dialog/FateManager.h"
#include "dialog/FeatureDialogGroup.h"
#include "dialog/FeatureDialogManager.h"
#include "dialog/GameEventManager.h"
#include "dialog/HeadGuideManager.h"
#include "dialog/PawnDialogManager.h"
#include "dialog/ShowSystem.h"
#include "dialog/SmallShowManager.h"
#include "economy/DealManager.h"
#include "economy/DeleveryManager.h"
#include "economy/InvestmentManager.h"
#include "engine/base/Log.h"
#include "engine/scene/Fields.h"
#include "engine/time/Time.h"
#include "farm/animals/AnimalTitleManager.h"
#include "front/AdManager.h"
#include "front/StartSceneUIManager.h"
#include "homes/festive/LanternRiddleConfigManager.h"
#include "homes/furniture/SII_CapeVilla.h"
#include "items/ItemMakeConfigManager.h"
#include "items/RecipeManager.h"
#include "items/bags/BegManager.h"
#include "items/use/ItemUseManager.h"
#include "minigames/CardFightSystem.h"
#include "player/growth/InspirationTagManager.h"
#include "player/growth/PeopleSkillDataManager.h"
#include "player/growth/SuitDataManager.h"
#include "player/input/InputAxisManager.h"
#include "player/input/MouseInputManager.h"
#include "player/input/PhoneTouchManager.h"
#include "social/SocialManager.h"
#include "social/clothing/ClothingTagManager.h"
#include "social/clothing/StyleMirrorSystem.h"
#include "social/mail/MailManager.h"
#include "tasks/PlayerGuideManager.h"
#include "tasks/TownTaskManager.h"
#include "tasks/events/IngameTownActivityManager.h"
#include "ui/UIManager.h"
#include "ui/notices/RedDotManager.h"
#include "world/BaseSceneManager.h"
#include "world/buildings/VritualHouse.h"
#include "world/objects/RemovePlaceItemManager.h"
#include "world/sky/DayLightManager.h"
#include "world/sky/WeatherManager.h"

namespace seaside {

namespace {

REGISTER_COMPONENT(InGameManager);

// Stores the new manager before returning it, so it can be reached through its member while a
// chained Init runs.
template <class T>
T& Make(std::shared_ptr<T>& manager) {
  manager = std::make_shared<T>();
  return *manager;
}

}  // namespace

void InGameManager::Init() {
  const GameDataAssetConfigFile& config = TotalGameManager::instance->GamedataAssetConfigFile();
  PeopleSkillDataManager::instance->Init();
  // Made early because Send and Messages reach the dispatcher through this object, and would find
  // none before this line.
  Make(_message_dispatcher);
  Make(_game_event_manager);
  ClockManager::instance->Init();
  Make(_durationEffectManager);
  Make(_redDotMgr);
  Make(_smallShowManager).Init();
  Make(_weatherManager);
  Make(_begManager);
  Make(_deleveryManager);
  Make(_itemUseManager).Init();
  Make(_dealManager);
  Make(_pawnDialogManager);
  Make(_deadManager);
  Make(_inspirationTagManager);
  Make(_featureDialogManager).ReParseFeatureDialogConfig();
  FeatureDialogGroup::Init();
  UIManager::instance->Init();
  Make(_socialManager);
  Make(_playerGuideManager);
  Make(_investmentManager);
  Make(_clothTagManager);
  Make(_suitDataManager);
  CardFightSystem::instance->Init();
  BaseSceneManager::instance->Init();
  MouseInputManager::instance->Init();
  HeadGuideManager::instance->Init();
  ShowSystem::instance->Init();
  ShowSystem::instance->ReparseConfig(config._show_config_list);
  // This manager and the next were made further up but are initialized only here, after the
  // panels, the scene manager and the show system.
  _inspirationTagManager->Init();
  _clothTagManager->Init();
  // Made even without a config, so that the pointer is valid; it then just has no dialog data
  // loaded.
  Make(_styleMirrorSystem);
  if (config._style_mirror_dialog_config.empty())
    Log::Warning("[InGameManager] Style mirror config asset is not assigned.");
  else
    _styleMirrorSystem->LoadFromTextAsset(config._style_mirror_dialog_config);
  _suitDataManager->Init();
  Make(_fateManager).Init();
  _playerGuideManager->Init();
  PhoneTouchManager::instance->Init();
  Make(_ingameTownActivityManager);
  Make(_townTaskManager).Init();
  Make(_ingameCellManager);
}

void InGameManager::LoadInGameRes() {
  UIManager::instance->LoadAllPanels();
  TotalGameManager::instance->RscMgr().PreLoadSustainedRes();
}

void InGameManager::StartGame() {
  StartUse();
  UIManager::instance->HideAllEditorPanel();
  _ingameCellManager->OnGameStart();
  // The pawns are generated before PawnManager starts, and InitAllPawn follows only when scene,
  // input and daylight are in use.
  PawnGenerator::instance->GenAllPawn();
  PawnManager::instance->Init();
  PawnGenerator::instance->SolveItemInteractData();
  BaseSceneManager::instance->StartUse();
  InputAxisManager::instance->StartUse();
  DayLightManager::instance->StartUse();
  PawnManager::instance->InitAllPawn();
  BGMManager::instance->StartUse();
  _fateManager->StartUse();
  _weatherManager->OnGameStart();
  _begManager->OnGameStart();
  _deleveryManager->OnGameStart();
  _dealManager->OnGameStart();
  _pawnDialogManager->OnGameStart();
  AnimalTitleManager::instance->Init();
  RemovePlaceItemManager::instance->Init();
  _investmentManager->OnGameStart();
  TotalGameManager::instance->GameDataMgr().DialogContentMgr().OnGameStart();
  TotalGameManager::instance->GameDataMgr().RecipeMgr().OnGameStart();
  TotalGameManager::instance->GameDataMgr().ItemMakeConfigMgr().OnGameStart();
  _socialManager->OnGameStart();
  _playerGuideManager->OnGameStart();
  AsyncHandleManager::instance->OnGameStart();
  _ingameTownActivityManager->OnGameStart();
  _townTaskManager->OnGameStart();

  // The managers above have had their start by now, so the save is applied over their starting
  // values. The steps below build on the loaded state.
  LoadSave();

  SII_CapeVilla::RestoreOwnershipState();
  LanternRiddleConfigManager::AssignRandomRiddlesForAllLanterns();
  // Waits for the save, so that it covers the items as they stand after loading.
  _ingameCellManager->InitAllSceneItemsCells();
  PawnManager::instance->ReInitAllPawnStateGoals();
  // Static, so it would otherwise keep its value from an earlier game in the same run.
  VritualHouse::UUID = 0;
  // Opened this late so that the panels find the loaded state.
  for (const std::string& id : TotalGameManager::instance->GamedataAssetConfigFile()._startShowPanels) {
    Log::Info("GGG PANEL:" + id);
    UIManager::instance->ShowPanel(id);
  }
  // There may be no advert manager.
  if (const auto adverts = TotalGameManager::instance->TAdManager()) adverts->OnStartGame();
  MailManager::instance->OnGameStart();
}

// Loads nothing if no archive is in use. A standard exception while loading doesn't leave this
// method: it sets a notice for the start scene and asks for the switch there, and StartGame goes
// on with its remaining steps.
void InGameManager::LoadSave() {
  ArchiveManager& archive = *ArchiveManager::instance;
  try {
    // The time stamp step runs only if a save was really loaded.
    if (archive.InUse() && archive.LoadSelectCache()) _begManager->OnArchiveTimeStamp();
  } catch (const std::exception& error) {
    Log::Warning(std::string("this save can't be played: ") + error.what());
    // Set before the switch; as a static field it outlasts the change of scene.
    StartSceneUIManager::_noticeNext = "这个存档已损坏，无法读取。它的文件保持原样，没有改动。";
    Scenes::instance().Switch("start_scene");
  }
}

void InGameManager::OnFrame() {
  if (!isInUse) return;  // StartGame has failed
  const float seconds = Time::instance().Frame();
  // The clock goes first, so that the messages, scene, effects and shows of this frame work with
  // the new time.
  ClockManager::instance->Tick(seconds);
  _message_dispatcher->Tick();
  BaseSceneManager::instance->Tick();
  _durationEffectManager->Tick();
  ShowSystem::instance->Tick(seconds);
}

// Does nothing for a game that isn't in use. The managers are told of the end before the resources
// go, except for MailManager, which comes after.
void InGameManager::EndGame() {
  if (!isInUse) return;
  EndUse();
  if (const auto adverts = TotalGameManager::instance->TAdManager()) adverts->OnEndGame();
  _ingameTownActivityManager->OnGameEnd();
  _begManager->OnGameEnd();
  _playerGuideManager->OnGameEnd();
  AsyncHandleManager::instance->OnGameEnd();
  ReleaseInGameRes();
  MailManager::instance->OnGameEnd();
}

void InGameManager::ReleaseInGameRes() {
  // Panels go before the resources, so that none is left using what is released.
  UIManager::instance->ReleaseAllPanel();
  TotalGameManager::instance->RscMgr().ReleaseAll();
  TotalGameManager::instance->EditorRscMgr().ReleaseAll();
}

void InGameManager::Describe(Fields& fields) { FIELDS(_useFate); }

}  // namespace seaside
