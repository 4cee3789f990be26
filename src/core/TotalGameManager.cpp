/*
 * Runs what outlives a single scene: it loads the settings, starts and ends a game, starts the
 * outside services after consent, and logs the player in. Control enters through
 * CheckAndCreateTotalGameManager, OnChangeScene and OnSceneEnds, and the scene's name decides
 * through SetTSceneType whether a game begins or ends. The services answer later through
 * callbacks: a login sets _loginType and UserId, then asks for a play-time check, whose result
 * reaches OnPlayTimeResult. InitSDK has to run before a login, since the listener for that result
 * is added on its way.
 */
#include "core/TotalGameManager.h"

#include "core/ConfigManager.h"
#include "core/ExceptionHandler.h"
#include "core/GText.h"
#include "core/GameDataManager.h"
#include "core/InGameManager.h"
#include "core/resources/ResourceManager.h"
#include "core/save/ArchiveManager.h"
#include "dialog/FateManager.h"
#include "engine/assets/Templates.h"
#include "engine/audio/Audio.h"
#include "engine/base/FolderClaim.h"
#include "engine/base/Log.h"
#include "engine/base/Numbers.h"
#include "engine/base/Text.h"
#include "engine/draw/Device.h"
#include "engine/draw/Screen.h"
#include "engine/driver/Command.h"
#include "engine/input/Input.h"
#include "engine/scene/Fields.h"
#include "engine/scene/World.h"
#include "engine/time/Sequence.h"
#include "engine/time/Time.h"
#include "front/AdManager.h"
#include "front/StartSceneManager.h"
#include "front/StartSceneUIManager.h"
#include "platform/Platform.h"
#include "player/input/CursorManager.h"
#include "ui/CommonUIUtils.h"

#include <cstdlib>

namespace seaside {

namespace {

REGISTER_COMPONENT(TotalGameManager);

#ifdef __ANDROID__
constexpr const char* kVersionKey = "game_version_android";
constexpr const char* kMustUpdateKey = "must_update_android";
#else
constexpr const char* kVersionKey = "game_version_ios";
constexpr const char* kMustUpdateKey = "must_update_ios";
#endif

// Maps a scene's name to its type. A name outside the table counts as TEST_SCENE and never as
// NONE, so the first scene differs from the initial type and gets past the check in SetTSceneType.
SceneType TypeOf(std::string_view scene) {
  constexpr std::pair<std::string_view, SceneType> kTypes[] = {
      {"start_scene", SceneType::START_SCENE_},      {"pier_scene", SceneType::FIRST_SHOW_SCENE_},
      {"tilte_scene", SceneType::SECOND_SHOW_SCENE}, {"load_scene", SceneType::LOAD_SCENE},
      {"mainscene", SceneType::MAIN_SCENE},          {"logoscene", SceneType::LOGO_SCENE}};
  for (const auto& [name, type] : kTypes)
    if (name == scene) return type;
  return SceneType::TEST_SCENE;
}

// The numbers index _allLangConfig, so that list has to keep Chinese, English, Japanese and Korean
// in places 0 to 3. A code such as "fr" gives 1, English.
int LanguageIndexOf(std::string_view code) {
  return code == "zh" ? 0 : code == "ja" ? 2 : code == "ko" ? 3 : 1;
}

const Command language("language", "The language of the device: zh, en, ja or ko", {"code"},
                       [](const std::string& code) {
                         ::setenv("LC_ALL", code.c_str(), 1);
                         if (!ConfigManager::instance) return;  // nothing has begun yet
                         ConfigManager::instance->PlayerConfig()._lang_index = LanguageIndexOf(code);
                         GText::UpdateLanguage();
                       });

}  // namespace

// SetTSceneType indexes this list with the enum's value, so the order must match SceneType:
// MAIN_SCENE is 5 and finds the sixth name.
std::vector<const char*> NamesOf(SceneType) {
  return {"NONE",       "START_SCENE_", "FIRST_SHOW_SCENE_", "SECOND_SHOW_SCENE",
          "LOAD_SCENE", "MAIN_SCENE",   "TEST_SCENE",        "LOGO_SCENE"};
}

std::vector<const char*> NamesOf(LoginType) { return {"NONE_", "TAPTAP_", "APPLE_"}; }

// The run

Ref<TotalGameManager> TotalGameManager::CheckAndCreateTotalGameManager() {
  if (instance) return instance;
  Templates::instance().Create("TotalGameManager");
  // OnWake has set instance while the template was created, so the result of Create need not be
  // kept.
  instance->Initilize();
  return instance;
}

void TotalGameManager::Initilize() {
  if (!FolderClaim::Take(Files::Data()))
    Log::Error("another copy of the game is using " + Files::Data().string());
  _rscMgr = std::make_shared<ResourceManager>();
  _rscMgr->Init(_root_pool);
  _rscMgr->SetSustainedResIdList(_gamedataAssetConfigFile._sustainedResIdList);
  _gameDataManager = std::make_shared<GameDataManager>();
  _gameDataManager->Init(_gamedataAssetConfigFile);
  ConfigManager& config = *ConfigManager::instance;
  config.Init();
  _exceptionHandler->Init();
  World::instance().KeepAcrossScenes(Host());

  const Platform& platform = Platform::instance();
  // The device's language goes in before the file is created or read. It is the default, and a
  // language stored in the file replaces it.
  config.PlayerConfig()._lang_index = LanguageIndexOf(platform.locale->LanguageCode());
  config.PlayerConfig().CheckAndCreatePlayerConfig();
  config.PlayerConfig().LoadPlayerConfig();
  GText::UpdateLanguage();
  config.SetHasAccessYinsi(platform.consent->HasConsent());
  Screen::instance().FillMonitor(config.PlayerConfig()._fills_screen);
  OnUpdateOptionsInGame();
}

ResourceManager& TotalGameManager::EditorRscMgr() {
  if (!_editorRscMgr) _editorRscMgr = std::make_shared<ResourceManager>();
  return *_editorRscMgr;
}

// Applies the sound and vsync settings, then writes the file. A ratio is clamped to 0 to 1 and
// doubled: 0 is silent, 0.5 gives 1, and 1 gives 2, twice the sound's own volume.
void TotalGameManager::OnUpdateOptionsInGame() {
  PlayerStaticConfig& settings = ConfigManager::instance->PlayerConfig();
  // With the slider in the middle, each sound has its own volume.
  Audio::instance().SetVolumes(2 * Clamp01(settings._bgm_ratio), 2 * Clamp01(settings._sound_ratio));
  Screen::instance().GetDevice().SetVsync(settings._is_vsync);
  settings.SavePlayerConfig();
}

void TotalGameManager::FillScreen(bool fills) {
  PlayerStaticConfig& settings = ConfigManager::instance->PlayerConfig();
  settings._fills_screen = fills;
  Screen::instance().FillMonitor(fills);
  settings.SavePlayerConfig();
}

void TotalGameManager::OnFrame() {
  const Input& input = Input::instance();
  if (input.IsDown(Key::F11)) FillScreen(!ConfigManager::instance->PlayerConfig()._fills_screen);
  // In a text field the key deletes text, except in the console's own field.
  const bool isAsked = _isInGameDebugObjShow ? input.IsDown(Key::Delete) || input.IsDown(Key::Escape)
                                             : input.IsDown(Key::Delete) && !input.IsTyping();
  if (isAsked) SwitchIngameDebugObj();
}

void TotalGameManager::SwitchIngameDebugObj() {
  if (!_ingameDebugObj) return;
  _isInGameDebugObjShow = !_isInGameDebugObjShow;
  _ingameDebugObj->SetActive(_isInGameDebugObjShow);
}

void TotalGameManager::Describe(Fields& fields) {
  fields.Read("_requestLowFrameRateCount", [this] { return _requestLowFrameRateCount; });
  FIELDS(_root_pool, _exceptionHandler, _ingameDebugObj, _gamedataAssetConfigFile, _version_id);
  fields.Read("_sceneType", [this] { return _sceneType; });
  fields.Read("_loginType", [this] { return _loginType; });
  fields.Read("UserId", [this] { return UserId; });
}

// Scenes and the game

void TotalGameManager::SetTLoadSceneHandle(std::shared_ptr<SceneLoad> handle) {
  // Setting the same handle again must not release it. Setting null lets go of the current load.
  if (_loadSceneHandle && _loadSceneHandle != handle) _loadSceneHandle->Release();
  _loadSceneHandle = std::move(handle);
}

void TotalGameManager::OnChangeScene() { SetTSceneType(TypeOf(Scenes::instance().ActiveName())); }

// Ends the game while the scene's objects still exist. _ingameManager is null afterwards, so the
// scene change that follows does not end it a second time.
void TotalGameManager::OnSceneEnds() {
  if (_ingameManager) OnEndGame();
}

void TotalGameManager::SetTSceneType(SceneType type) {
  if (type == _sceneType)
    return Log::Warning(std::string("change to same scene : ") + NamesOf(type)[static_cast<size_t>(type)]);
  // The old type tells how the town was reached: from LOAD_SCENE the opening plays, from NONE,
  // when the program opens the town directly, it is skipped.
  const SceneType before = std::exchange(_sceneType, type);
  if (_ingameManager) OnEndGame();
  _requestLowFrameRateCount = 0;
  if (type == SceneType::MAIN_SCENE) OnStartGame(before == SceneType::LOAD_SCENE);
  if (type == SceneType::START_SCENE_) StartSceneManager::instance->Init();
  CursorManager::instance->SetTCursorType(CursorType::ARROW);
}

// Init comes first because the later steps use the managers, and resources load before StartGame.
// An exception in one of these steps is logged and leads back to the start scene.
void TotalGameManager::OnStartGame(bool playsOpening) {
  _ingameManager = Templates::instance().Create("InGameManager")->Get<InGameManager>();
  try {
    _ingameManager->Init();
    if (!playsOpening) _ingameManager->FateMgr().SkipOpening();
    _ingameManager->LoadInGameRes();
    _ingameManager->StartGame();
    ArchiveManager::instance->OnGameStart();
  } catch (...) {
    LogCurrentException("start of the game");
    // A game that is already in use is left to the scene switch below, which ends it through
    // OnSceneEnds.
    if (!_ingameManager->isInUse) OnEndGame();  // some managers are missing
    Scenes::instance().Switch("start_scene");
  }
}

void TotalGameManager::OnEndGame() {
  // The reference is taken out first, so a call to OnSceneEnds or SetTSceneType during the
  // shutdown finds no game and does not end it twice.
  const Ref<InGameManager> game = std::exchange(_ingameManager, nullptr);
  Guarded([&] { game->EndGame(); }, [&] { return game->Path(); });
  game->Host().DestroyNow();
  _rscMgr->ClearPool();
  ArchiveManager::instance->OnGameEnd();
  Sequence::KillAll();
  Time::instance().SetScale(1);  // ends a time skip
}

// The services around the game

void TotalGameManager::InitSDK() {
  // May be called again: before consent it does nothing, and _sdkInitialized is set at the end, so
  // a later call can still do the work.
  if (_sdkInitialized || !ConfigManager::HasPrivacyConsent()) return;
  InitTapSdk();
  if (ConfigManager::instance->PermissionStatus() == 1) Platform::instance().analytics->Start();
  _adManager = std::make_shared<AdManager>();
  _adManager->Init();
  _sdkInitialized = true;
}

void TotalGameManager::InitTapSdk() {
  // Has a flag of its own, so the store is not started and the listener not added twice if InitSDK
  // stopped halfway and is called again.
  if (_tapSdkInitialized || !ConfigManager::HasPrivacyConsent()) return;
  const Platform& platform = Platform::instance();
  platform.store->Start();
  Log::Info("the store's services have started");
  platform.store->onPlayTimeResult.Add(
      this, [this](int code, const std::string& message) { OnPlayTimeResult(code, message); });
  if (platform.secondLogin->IsSupported()) _appleAuthManager = platform.secondLogin;
  _tapSdkInitialized = true;
}

void TotalGameManager::GetVersionFromServer() {
  if (!ConfigManager::HasPrivacyConsent()) return;
  // Until an answer comes, the server's version equals our own, so the two do not differ when
  // there is no id or no connection.
  _server_version_id = _version_id;
  const Platform& platform = Platform::instance();
  if (platform.gameStaticId.empty()) return;
  const auto read = [this](const Answer<CloudObject>& answer) {
    try {
      // A failed fetch takes the same path as unreadable settings: a warning. Values read before
      // the fault stay, and the others keep what they had.
      if (!answer.Succeeded()) throw std::runtime_error(answer.error);
      ReadServerSettings(answer.value.fields);
    } catch (const std::exception& error) {
      Log::Warning(std::string("server settings: ") + error.what());
    }
  };
  platform.cloudObjects->Fetch("game_static", platform.gameStaticId, this, read);
}

void TotalGameManager::ReadServerSettings(const Json& settings) {
  _server_version_id = Trim(settings.At(kVersionKey).AsText());
  _must_update = settings.At(kMustUpdateKey).AsBool();
  Log::Info("server version : " + _server_version_id);
  if (_server_version_id > _version_id && StartSceneUIManager::instance)
    StartSceneUIManager::instance->OnShowUpdatePanel();

  // use_fdian sets both flags, then use_fd_ios can override the iOS one. With true and false the
  // flags are true and false; with true alone both are true.
  _net_usedian = _net_usedian_ios = settings.At("use_fdian").AsBool();
  _net_usedian_ios = settings.Get("use_fd_ios", _net_usedian_ios);
  _net_min_fadian_day = settings.At("min_fadian_day").AsInt();
  _show_archive_fix = settings.At("show_archive_fix").AsBool();
  _is_new_year = settings.At("is_new_year").AsBool();
  _is_chirstmas = settings.At("is_christmas").AsBool();
  try {
    if (settings.Has("is_mid_autumn")) _is_mid_autumn = settings["is_mid_autumn"].AsBool();
  } catch (const std::exception& error) {
    Log::Warning(std::string("read is_mid_autumn failed, keep local default: ") + error.what());
  }
}

// Login

void TotalGameManager::OnLogin(LoginType type, const std::string& userId) {
  // Both values have to be set before a play-time check starts, because OnPlayTimeResult uses them
  // when it must check again.
  _loginType = type;
  UserId = userId;
}

void TotalGameManager::CheckCanAutoTaptapLogin() {
  if (Platform::instance().store->CurrentUser()) taptapLogin();
}

void TotalGameManager::taptapLogin(bool forceReLogin) {
  StoreAccount& store = *Platform::instance().store;
  // A current user is taken over without a new login. forceReLogin skips this, for an account
  // whose check has failed.
  if (const auto user = store.CurrentUser(); user && !forceReLogin) {
    Log::Info("已登录");
    OnLogin(LoginType::TAPTAP_, user->objectId);
    antiAddiction();
    return Log::Info("UserId : " + UserId);
  }
  Log::Info("当前未登录");
  store.Login(this, [this](const Answer<StoreUser>& answer) {
    if (answer.Succeeded()) {
      const StoreUser& user = answer.value;
      Log::Info(Format("login success:{0}", {user.objectId}));
      OnLogin(LoginType::TAPTAP_, user.objectId);
      Log::Info("当前登录成功的用户是：" + user.nickname);
      antiAddiction();
    } else {
      Log::Info(Format("encounter exception:{0} message:{1}", {answer.code, answer.error}));
      if (answer.code == StoreAccount::kLoginCancelled) Log::Info("登录取消");
      Log::Info("登录失败");
    }
    Log::Info("UserId : " + UserId);
  });
}

void TotalGameManager::SignInWithApple() { LoginWithApple(/*isQuick=*/false); }

void TotalGameManager::AttemptQuickLogin() { LoginWithApple(/*isQuick=*/true); }

void TotalGameManager::LoginWithApple(bool isQuick) {
  // Null if InitTapSdk has not run or the platform has no second login.
  if (!_appleAuthManager) return CommonUIUtils::AddQuickMsg("平台非苹果平台", 3);
  _appleAuthManager->Login(isQuick, this, [this, isQuick](const Answer<std::string>& answer) {
    if (!answer.Succeeded())
      return _exceptionHandler->UploadWarnning(
          (isQuick ? "Quick Login Failed " : "Sign in with Apple failed ") + answer.error);
    OnLogin(LoginType::APPLE_, answer.value);
    if (!isQuick) Log::Info("苹果登录成功：" + UserId);
    antiAddictionWithId(UserId);
  });
}

// Whether the player may play now

void TotalGameManager::antiAddiction() {
  StoreAccount& store = *Platform::instance().store;
  if (!store.CurrentUser()) return Log::Info("未登录");
  // Two steps: fetch the union id, then start the check with it. If one fails while the start
  // screen exists, the player sees a message and has to log in again, which leads back here after
  // success.
  store.FetchUnionId(this, [this](const Answer<std::string>& answer) {
    if (answer.Succeeded() && Platform::instance().store->StartPlayTimeCheck(answer.value)) return;
    if (!StartSceneUIManager::instance) return;
    OnPlayTimeCheckFailed();
    taptapLogin(/*forceReLogin=*/true);
  });
}

// For a login that already brings its id. A failure here shows the message but starts no new
// login, unlike antiAddiction.
void TotalGameManager::antiAddictionWithId(const std::string& userId) {
  if (!Platform::instance().store->StartPlayTimeCheck(userId) && StartSceneUIManager::instance)
    OnPlayTimeCheckFailed();
}

// Callers must have checked that StartSceneUIManager::instance is not null.
void TotalGameManager::OnPlayTimeCheckFailed() {
  constexpr const char* kMessage = "防沉迷失败,无法进入游戏，重新登录...";
  StartSceneUIManager::instance->ShowQuickMsg(kMessage);
  _exceptionHandler->UploadWarnning(kMessage);
}

// kMayPlay moves the start screen on, the next three codes are just logged, and kCheckAgain
// repeats the check in the way that fits the login. With LoginType NONE_ nothing is repeated.
void TotalGameManager::OnPlayTimeResult(int code, const std::string& message) {
  if (code == StoreAccount::kMayPlay) {
    Log::Info("防沉迷成功");
    if (StartSceneUIManager::instance) StartSceneUIManager::instance->OnTapLoginFinished();
  } else if (code == StoreAccount::kSwitchedAccount) {
    Log::Info("切换账号");
  } else if (code == StoreAccount::kMayNotPlayNow) {
    Log::Info("用户当前无法进行游戏");
  } else if (code == StoreAccount::kPlayTimeIsUp) {
    Log::Info("当前用户玩游戏时长受限");
  } else if (code == StoreAccount::kCheckAgain && _loginType == LoginType::APPLE_) {
    antiAddictionWithId(UserId);
  } else if (code == StoreAccount::kCheckAgain && _loginType == LoginType::TAPTAP_) {
    antiAddiction();
  }
  Log::Info(Format("code: {0} error Message: {1}", {code, message}));
}

}  // namespace seaside
