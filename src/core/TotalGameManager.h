#pragma once
#include "core/GameDataAssetConfigFile.h"
#include "core/Singleton.h"
#include "engine/assets/Scenes.h"

#include <memory>
#include <string>
#include <vector>

namespace seaside {

class AdManager;
class ExceptionHandler;
class GameDataManager;
class InGameManager;
class ResourceManager;
class SecondLogin;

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

// Lives as long as the program, and owns everything that is needed in more than one scene. A game lives as
// long as the main scene.
class TotalGameManager : public SingletonManager<TotalGameManager> {
 public:
  // created by the first call
  static Ref<TotalGameManager> CheckAndCreateTotalGameManager();
  void OnChangeScene();  // called when another scene has begun
  void OnSceneEnds();    // called before the active scene's objects are destroyed

  SceneType TSceneType() const { return _sceneType; }
  void SetTSceneType(SceneType type);  // starts or ends the game when the type changes
  // The load of the next scene. It is kept here because it continues after the scene that started it has
  // ended. Setting another load releases this one.
  std::shared_ptr<SceneLoad> TLoadSceneHandle() const { return _loadSceneHandle; }
  void SetTLoadSceneHandle(std::shared_ptr<SceneLoad> handle);

  // Shared by the whole program
  ResourceManager& RscMgr() const { return *_rscMgr; }
  ResourceManager& EditorRscMgr();  // for things that grow or appear in the world by themselves
  GameDataManager& GameDataMgr() const { return *_gameDataManager; }
  const GameDataAssetConfigFile& GamedataAssetConfigFile() const { return _gamedataAssetConfigFile; }
  std::shared_ptr<AdManager> TAdManager() const { return _adManager; }  // none before the player consented
  Ref<ExceptionHandler> TExceptionHandler() const { return _exceptionHandler; }
  void OnUpdateOptionsInGame();  // saves the settings
  void FillScreen(bool fills);   // or play in a window; remembered in the settings
  void SwitchIngameDebugObj();
  // Counts the holders that ask for a low frame rate.
  void AddRequestLowFrameRate() { ++_requestLowFrameRateCount; }
  void RemoveRequestLowFrameRate() { --_requestLowFrameRateCount; }
  bool IsInWaitToStartGame() const { return _isInWaitToStartGame; }
  void SetIsInWaitToStartGame(bool waits) { _isInWaitToStartGame = waits; }

  // The services around the game. None of them runs without the player's consent.
  void InitSDK();
  void GetVersionFromServer();

  // After each login, the game checks whether the player may play now.
  void CheckCanAutoTaptapLogin();
  void taptapLogin(bool forceReLogin = false);
  void SignInWithApple();
  void AttemptQuickLogin();
  void antiAddiction();
  void antiAddictionWithId(const std::string& userId);
  LoginType TLoginType() const { return _loginType; }
  std::string UserId;

  // The server's answers
  const std::string& VersionId() const { return _version_id; }
  const std::string& ServerVersionId() const { return _server_version_id; }
  bool _must_update = false;
  bool _net_usedian = true, _net_usedian_ios = true;
  int _net_min_fadian_day = 0;
  bool _show_archive_fix = true;
  bool _is_new_year = false, _is_chirstmas = false, _is_mid_autumn = true;

  void OnFrame() override;
  void Describe(Fields& fields) override;

 private:
  void Initilize();
  // Players reach the town through the loading scene. A program that opens the town directly skips the
  // opening story.
  void OnStartGame(bool playsOpening);
  void OnEndGame();

  void InitTapSdk();
  void ReadServerSettings(const Json& settings);
  void LoginWithApple(bool isQuick);
  void OnLogin(LoginType type, const std::string& userId);
  void OnPlayTimeResult(int code, const std::string& message);
  void OnPlayTimeCheckFailed();

  std::shared_ptr<GameDataManager> _gameDataManager;
  std::shared_ptr<ResourceManager> _rscMgr, _editorRscMgr;
  std::shared_ptr<AdManager> _adManager;
  std::shared_ptr<SecondLogin> _appleAuthManager;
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
  int _requestLowFrameRateCount = 0;
};

}  // namespace seaside
