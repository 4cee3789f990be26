#include "core/AsyncHandleManager.h"
#include "core/DurationEffectManager.h"
#include "core/InGameManager.h"
#include "core/ResourceManager.h"
#include "core/TotalGameManager.h"
#include "engine/Engine.h"
#include "engine/base/Files.h"
#include "engine/base/Log.h"
#include "engine/scene/World.h"
#include "engine/time/Time.h"

#include <gtest/gtest.h>

#ifdef __SANITIZE_ADDRESS__
#include <sanitizer/allocator_interface.h>
#else
#include <malloc.h>
#endif

namespace seaside {
namespace {

size_t HeapInUse() {
#ifdef __SANITIZE_ADDRESS__
  return __sanitizer_get_current_allocated_bytes();
#else
  return mallinfo2().uordblks;
#endif
}

class TotalGameManagerTest : public testing::Test {
 protected:
  TotalGameManagerTest() {
    std::filesystem::remove_all(folder);
    Files::SetData(folder);
    Log::SetPrinted(LogLevel::Exception);
    logId = Log::OnEntry().Add([this](const LogEntry& entry) {
      const bool isExpected = entry.message == "[InGameManager] Style mirror config asset is not assigned.";
      if (entry.level != LogLevel::Info && !isExpected) faults.push_back(entry.message);
    });
    engine.emplace(Engine::Options{.screen = {.headless = true}, .seed = 1});
  }
  ~TotalGameManagerTest() override {
    engine.reset();
    Log::OnEntry().Remove(logId);
    Log::SetPrinted(LogLevel::Info);
    Files::SetData(oldData);
  }
  void Go(const std::string& scene) {
    Scenes::instance().Switch(scene);
    for (int i = 0; i < 30; ++i) engine->RunFrame(1 / 60.f);
  }

  const Files::Path oldData = Files::Data(), folder = testing::TempDir() + "total_game";
  std::optional<Engine> engine;
  std::vector<std::string> faults;
  int logId = 0;
};

TEST_F(TotalGameManagerTest, TenGamesLeaveNothingBehind) {
  size_t objects = 0, bytes = 0;
  for (int game = 0; game <= 10; ++game) {
    Go("mainscene");
    TotalGameManager& top = *TotalGameManager::instance;
    ASSERT_TRUE(InGameManager::instance);
    top.RscMgr().InstanceObj("seaview");
    top.EditorRscMgr().InstanceObj("seaview");
    InGameManager::instance->DurationEffectMgr().BeginNewWork(100000, nullptr, true);
    Go("start_scene");
    EXPECT_FALSE(InGameManager::instance);
    EXPECT_EQ(Time::instance().Scale(), 1);
    AsyncHandleManager::instance->CheckAndReleaseAllUnUsedRes();  // else within a game hour
    if (game == 1) {
      objects = World::instance().All<Component>(Inactive::Include).size();
      bytes = HeapInUse();
    }
  }
  EXPECT_EQ(World::instance().All<Component>(Inactive::Include).size(), objects);
  EXPECT_LT(HeapInUse(), bytes + 4096);
  EXPECT_EQ(faults, std::vector<std::string>());
}

}  // namespace
}  // namespace seaside
