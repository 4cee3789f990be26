/*
 * Runs the whole game headless and switches between the title scene and the main scene to check
 * what a finished game leaves behind, where a start that fails ends up, who counts as logged in,
 * and how much of a server answer is taken over. The fixture starts an engine for each test and
 * listens to the log: log collects the text, faults the messages above Info, and the tests compare
 * both. Go() switches the scene and then runs half a second of frames, so the checks after it see
 * a settled state.
 */
#include "core/ConfigManager.h"
#include "core/InGameManager.h"
#include "core/TotalGameManager.h"
#include "core/resources/AsyncHandleManager.h"
#include "core/resources/ResourceManager.h"
#include "core/save/ArchiveManager.h"
#include "core/save/SaveDocument.h"
#include "core/time/DurationEffectManager.h"
#include "engine/Engine.h"
#include "engine/base/Files.h"
#include "engine/base/Log.h"
#include "engine/base/Random.h"
#include "engine/scene/World.h"
#include "engine/time/Tasks.h"
#include "engine/time/Time.h"
#include "platform/LocalDevice.h"
#include "platform/LocalStoreAccount.h"
#include "platform/Platform.h"
#include "support/DataFolder.h"
#include "world/sky/DayLightManager.h"

#include <gtest/gtest.h>

#ifdef __SANITIZE_ADDRESS__
// The address sanitizer replaces malloc with its own allocator, so mallinfo2() would miss what the
// game allocates. Its counter is asked instead.
extern "C" size_t __sanitizer_get_current_allocated_bytes();
#else
#include <malloc.h>
#endif

namespace seaside {
namespace {

#ifdef __SANITIZE_ADDRESS__
size_t HeapInUse() { return __sanitizer_get_current_allocated_bytes(); }
constexpr size_t kHeapSlack = 16384;
#else
size_t HeapInUse() { return mallinfo2().uordblks; }
constexpr size_t kHeapSlack = 65536;  // malloc counts the freed blocks that it keeps at hand as used
#endif

class TotalGameManagerTest : public testing::Test {
 protected:
  TotalGameManagerTest() {
    Log::SetPrinted(LogLevel::Exception);
    // The platform is shared by all tests of the process, and one of them puts its own consent,
    // store and second login there. A fresh one undoes that before the engine starts.
    Platform::instance() = Platform();
    engine.emplace(Engine::Options{.screen = {.headless = true}, .seed = 1});
    logId = Log::OnEntry().Add(Owner(), [this](const LogEntry& entry) {
      log += entry.message + "\n";
      if (entry.level != LogLevel::Info) faults.push_back(entry.message);
    });
  }
  ~TotalGameManagerTest() override {
    // The engine goes first, while the listener can still hear its shutdown. The listener holds
    // this, so it must be removed before log and faults are destroyed.
    engine.reset();
    Log::OnEntry().Remove(logId);
    Log::SetPrinted(LogLevel::Info);
  }
  void Go(const std::string& scene) {
    Scenes::instance().Switch(scene);
    Wait();
  }
  void Wait() {
    Tasks::instance().SetWaiting(true);
    for (int i = 0; i < 30; ++i) engine->RunFrame(1 / 60.f);
  }

  const DataFolder folder;
  std::optional<Engine> engine;
  std::vector<std::string> faults;
  std::string log;
  int logId = 0;
};

TEST_F(TotalGameManagerTest, TenGamesLeaveNothingBehind) {
  size_t objects = 0, bytes = 0;
  // The loop plays eleven games. The measure is taken after game 3, so the seven games from 4 to
  // 10 must add no component and less than kHeapSlack bytes.
  for (int game = 0; game <= 10; ++game) {
    Random::Seed(1);  // other plants and fish would be read for the first time, and kept
    Go("mainscene");
    TotalGameManager& top = *TotalGameManager::instance;
    ASSERT_TRUE(InGameManager::instance);
    // The lamps and the long piece of work are never given back or ended here. Leaving the scene
    // has to clean them up, and the time scale must be 1 again.
    top.RscMgr().InstanceObj("street_lamp");
    top.EditorRscMgr().InstanceObj("street_lamp");
    InGameManager::instance->DurationEffectMgr().BeginNewWork(100000, nullptr, true);
    Go("start_scene");
    EXPECT_FALSE(InGameManager::instance);
    EXPECT_EQ(Time::instance().Scale(), 1);
    AsyncHandleManager::instance->CheckAndReleaseAllUnUsedRes();  // else within a game hour
    // The collected text lies on the heap, too. clear() keeps the buffer for the next game, so it
    // need not grow from game to game and blur the measure.
    log.clear();
    if (game == 3) {  // tables and pools have found their size
      objects = World::instance().All<Component>(Inactive::Include).size();
      bytes = HeapInUse();
    }
  }
  EXPECT_EQ(World::instance().All<Component>(Inactive::Include).size(), objects);
  EXPECT_LT(HeapInUse(), bytes + kHeapSlack);
  EXPECT_EQ(faults, std::vector<std::string>());
}

TEST_F(TotalGameManagerTest, ASaveThatCannotBePlayedLeadsBackToTheTitle) {
  // The save has a name and an id but none of the sections of a game. It is still listed as a
  // slot, and only playing it fails.
  const Json save = Json::MakeObject({{"player_set_name", "小明"}, {"archive_uuid", "2026_01_01_08_00_00"}});
  Files::Write(SaveDocument::FileOf("2026_01_01_08_00_00"), SaveDocument::ToBytes(save, true));
  Go("start_scene");
  // at() throws if the list is empty, so this also shows that the title scene has listed the save.
  ArchiveManager::instance->_thisSelectCacheDataFile =
      ArchiveManager::instance->GetAllCacheDataFileList().at(0);
  Go("mainscene");
  EXPECT_EQ(Scenes::instance().ActiveName(), "start_scene");
  EXPECT_FALSE(InGameManager::instance);
  EXPECT_EQ(faults.size(), 1);
  EXPECT_TRUE(std::filesystem::exists(SaveDocument::FileOf("2026_01_01_08_00_00")));
}

TEST_F(TotalGameManagerTest, HalfAGameIsNotPlayed) {
  bool isBroken = false;
  // The log serves as a hook into the middle of the start. std::exchange comes last in the
  // condition, so the flag is set by the first message after both managers exist. Later messages,
  // even those that the destruction itself causes, return early.
  const int id = Log::OnEntry().Add(Owner(), [&isBroken](const LogEntry&) {
    if (!InGameManager::instance || !DayLightManager::instance || std::exchange(isBroken, true)) return;
    DayLightManager::instance->Host().DestroyNow();  // while the people are being made
  });
  Go("mainscene");
  Log::OnEntry().Remove(id);
  EXPECT_EQ(Scenes::instance().ActiveName(), "start_scene");
  EXPECT_TRUE(faults.at(0).starts_with("followed a reference to nothing"));
  // A second start must succeed, so the broken one may leave nothing that stands in its way.
  Go("mainscene");
  EXPECT_TRUE(InGameManager::instance);
}

TEST_F(TotalGameManagerTest, OnlyWhoLoggedInIsLoggedIn) {
  const auto consent = std::make_shared<LocalConsent>();
  const auto store = std::make_shared<LocalStoreAccount>();
  const auto secondLogin = std::make_shared<LocalSecondLogin>();
  Platform::instance().consent = consent;
  Platform::instance().store = store;
  Platform::instance().secondLogin = secondLogin;
  consent->answer = false;
  secondLogin->user = "second";
  Go("start_scene");
  TotalGameManager& top = *TotalGameManager::instance;
  EXPECT_FALSE(top.TAdManager());
  EXPECT_EQ(top.TLoginType(), LoginType::NONE_);

  ConfigManager::instance->SetHasAccessYinsi(true);
  store->user.reset();
  store->failures["Login"] = {"cancelled", StoreAccount::kLoginCancelled};
  top.InitSDK();
  EXPECT_TRUE(top.TAdManager());
  Wait();  // for the advert service
  // The whole text is compared below, so messages from the start must not be in it.
  log.clear();
  top.taptapLogin();
  Wait();
  EXPECT_EQ(log, "当前未登录\nencounter exception:80002 message:cancelled\n登录取消\n登录失败\nUserId : \n");
  EXPECT_EQ(top.TLoginType(), LoginType::NONE_);

  store->failures.clear();
  // The two answers are given one after the other. The login counts after the second, and the
  // expected log has a code line for each.
  store->playTimeResults = {StoreAccount::kCheckAgain, StoreAccount::kMayPlay};
  log.clear();
  top.taptapLogin();
  Wait();
  EXPECT_EQ(top.TLoginType(), LoginType::TAPTAP_);
  // Only the part before the message about cloud saves is compared. If that message is absent,
  // find() gives npos and substr() returns the whole log, which then differs.
  EXPECT_EQ(log.substr(0, log.find("不存在云存档")),
            "当前未登录\nlogin success:local\n当前登录成功的用户是：玩家\nUserId : local\n"
            "code: 9002 error Message: \n防沉迷成功\ncode: 500 error Message: \n");

  // The cancelled attempt comes first, while the earlier login still stands, and must leave its
  // type and user id alone. The other order would find "second" already in place.
  for (const bool isCancelled : {true, false}) {
    secondLogin->failures.clear();
    if (isCancelled) secondLogin->failures["Login"] = {"Canceled"};
    top.SignInWithApple();
    Wait();
    EXPECT_EQ(top.TLoginType(), isCancelled ? LoginType::TAPTAP_ : LoginType::APPLE_);
    EXPECT_EQ(top.UserId, isCancelled ? "local" : "second");
  }
}

TEST_F(TotalGameManagerTest, WhatTheServerSaysHoldsUpToTheFirstFault) {
  const auto consent = std::make_shared<LocalConsent>();
  consent->answer = true;
  Platform::instance().consent = consent;
  Platform::instance().gameStaticId = "1";
  // The text has no braces, so that ask() can append more fields and close the object under the
  // key "1", the id set above. The spaces in the version must be gone when it is read.
  const std::string record = R"("game_version_ios": " 2.0 ", "must_update_ios": true, "use_fdian": false,
                                "min_fadian_day": 3, "show_archive_fix": false)";
  const auto ask = [&](const std::string& more) {
    Files::Write(Files::Data() / "cloud" / "game_static.json", "{\"1\": {" + record + more + "}}");
    TotalGameManager::instance->GetVersionFromServer();
    Wait();
  };
  Go("start_scene");
  faults.clear();
  TotalGameManager& top = *TotalGameManager::instance;

  // The field is_new_year is missing. That is the one fault, and the fields read after it keep
  // their local values: is_christmas stays false and is_mid_autumn stays true, against what the
  // answer says.
  ask(R"(, "is_christmas": true, "is_mid_autumn": false)");
  EXPECT_EQ(top.ServerVersionId(), "2.0");
  EXPECT_TRUE(top._must_update);
  EXPECT_FALSE(top._net_usedian || top._net_usedian_ios || top._show_archive_fix);
  EXPECT_EQ(top._net_min_fadian_day, 3);
  EXPECT_FALSE(top._is_chirstmas);  // after the missing new year
  EXPECT_TRUE(top._is_mid_autumn);
  EXPECT_EQ(faults.size(), 1);

  // Now only is_mid_autumn has the wrong type. What is read before it is taken over, and the fault
  // count goes from 1 to 2.
  ask(R"(, "use_fd_ios": true, "is_new_year": true, "is_christmas": true, "is_mid_autumn": "no")");
  EXPECT_TRUE(top._net_usedian_ios && top._is_new_year && top._is_chirstmas && top._is_mid_autumn);
  EXPECT_EQ(faults.size(), 2);
  EXPECT_TRUE(faults.back().starts_with("read is_mid_autumn failed, keep local default: "));
}

}  // namespace
}  // namespace seaside
