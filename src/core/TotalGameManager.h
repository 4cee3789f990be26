#pragma once
#include "core/GameDataAssetConfigFile.h"
#include "core/Singleton.h"
#include "engine/assets/Scenes.h"

#include <functional>
#include <memory>
#include <string>

namespace seaside {

class AdManager;
class ExceptionHandler;
class GameDataManager;
class InGameManager;
class ResourceManager;

enum class SceneType {
  NONE,
  START_SCENE_,
  FIRST_SHOW_SCENE_,
  SECOND_SHOW_SCENE,
  LOAD_SCENE,
  MAIN_SCENE,
  TEST_SCENE,
  LOGO_SCENE
};
std::vector<const char*> NamesOf(SceneType);
enum class LoginType { NONE_, TAPTAP_, APPLE_ };
std::vector<const char*> NamesOf(LoginType);

// Lives as long as the program and owns what outlives a scene.
class TotalGameManager : public SingletonManager<TotalGameManager> {
 public:
  // The one there is; the first call makes it.
  static Ref<TotalGameManager> CheckAndCreateTotalGameManager();
  void OnChangeScene();

  SceneType TSceneType() const { return _sceneType; }
  void SetTSceneType(SceneType type);  // starts and ends the game
  std::shared_ptr<SceneLoad> TLoadSceneHandle() const { return _loadSceneHandle; }
  void SetTLoadSceneHandle(std::shared_ptr<SceneLoad> handle);

  // What the whole run shares
  ResourceManager& RscMgr() const { return *_rscMgr; }
  ResourceManager& EditorRscMgr();  // for what the world makes by itself
  GameDataManager& GameDataMgr() const { return *_gameDataManager; }
  const GameDataAssetConfigFile& GamedataAssetConfigFile() const { return _gamedataAssetConfigFile; }
  std::shared_ptr<AdManager> TAdManager() const { return _adManager; }  // none before the player consented
  Ref<ExceptionHandler> TExceptionHandler() const { return _exceptionHandler; }

  // Login and what the server says
  void InitSDK();
  void GetVersionFromServer();
  void CheckCanAutoTaptapLogin();
  void taptapLogin(bool forceReLogin = false);
  void SignInWithApple();
  void AttemptQuickLogin();
  void antiAddiction();
  void antiAddictionWithId(const std::string& userId);
  LoginType TLoginType() const { return _loginType; }
  std::string UserId;
  const std::string& VersionId() const { return _version_id; }
  const std::string& ServerVersionId() const { return _server_version_id; }
  bool _must_update = false;
  bool _net_usedian = true, _net_usedian_ios = true, _show_archive_fix = true;
  int _net_min_fadian_day = 0;
  bool _is_new_year = false, _is_chirstmas = false, _is_mid_autumn = true;

  bool IsInWaitToStartGame() const { return _isInWaitToStartGame; }
  void SetIsInWaitToStartGame(bool waits) { _isInWaitToStartGame = waits; }
  void OnUpdateOptionsInGame();  // saves the settings
  void SwitchIngameDebugObj();

  void OnFrame() override;
  void Describe(Fields& fields) override;

 private:
  void Initilize();
  void OnStartGame();
  void OnEndGame();
  void InitTapSdk();
  void OnPlayTimeResult(int code, const std::string& message);

  std::shared_ptr<GameDataManager> _gameDataManager;
  std::shared_ptr<ResourceManager> _rscMgr, _editorRscMgr;
  std::shared_ptr<AdManager> _adManager;
  Ref<ExceptionHandler> _exceptionHandler;
  Ref<Object> _root_pool, _ingameDebugObj;
  GameDataAssetConfigFile _gamedataAssetConfigFile;
  std::shared_ptr<SceneLoad> _loadSceneHandle;
  Ref<InGameManager> _ingameManager;
  SceneType _sceneType = SceneType::NONE;
  LoginType _loginType = LoginType::NONE_;
  bool _sdkInitialized = false, _tapSdkInitialized = false;
  std::string _version_id, _server_version_id;
  bool _isInGameDebugObjShow = false;
  bool _isInWaitToStartGame = false;
};

}  // namespace seaside
