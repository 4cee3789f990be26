/*
 * Checks how objects made from templates are parked, handed out again and destroyed, and when a
 * template is released. The fixture writes three templates that differ in their tag: coin can be
 * parked, stone is only counted, and cloud has no tag at all. Much is checked through the log,
 * which Logged() returns and empties after ending the frame.
 */
#include "core/resources/NormalPoolResourceTag.h"
#include "core/resources/ResourceManager.h"
#include "engine/assets/Templates.h"
#include "engine/base/Files.h"
#include "engine/base/Log.h"
#include "engine/scene/World.h"

#include <gtest/gtest.h>

namespace seaside {
namespace {

struct ResourceManagerTest : testing::Test {
  ResourceManagerTest() {
    Files::Write(folder / "templates" / "all.json", R"({"templates": {
      "coin": {"NormalPoolResourceTag": {}}, "stone": {"ResourceTag": {}}, "cloud": {}}})");
    // The content folder must be set before the templates are made, which is why they are an
    // optional filled here.
    Files::SetContent(folder);
    templates.emplace();
    manager.Init(World::instance().Create("root"));
    World::instance().KeepAcrossScenes(*World::instance().Find("root"));
    Log::SetPrinted(LogLevel::Exception);
    logId = Log::OnEntry().Add(Owner(), [this](const LogEntry& entry) { log += entry.message + "\n"; });
  }
  ~ResourceManagerTest() override {
    Log::OnEntry().Remove(logId);
    Log::SetPrinted(LogLevel::Info);
    Files::SetContent(oldContent);
    std::filesystem::remove_all(folder);
  }
  std::string Logged() {
    world.EndFrame();
    return std::exchange(log, {});
  }

  // Set before the constructor body changes the content folder, so the destructor can put the old
  // one back for later tests.
  const Files::Path oldContent = Files::Content();
  const Files::Path folder = testing::TempDir() + "resources";
  World world;
  std::optional<Templates> templates;
  ResourceManager manager;
  std::string log;
  int logId = 0;
};

TEST_F(ResourceManagerTest, ParkedObjectsComeBackInTheirOrder) {
  const Ref<Object> first = manager.InstanceObj("coin"), second = manager.InstanceObj("coin");
  const Ref<Object> shelf = world.Create("shelf");
  shelf->SetPosition(Vec2(3, 0));
  Logged();
  first->SetPosition(Vec2(7, 0));  // whoever takes it next sees nothing of that
  manager.DestoryInstanceObj(first);
  manager.DestoryInstanceObj(second->Get<ResourceTag>());
  manager.DestoryInstanceObj(first);  // once more, by mistake
  // Three calls give two messages, because an object already parked is not parked again.
  EXPECT_EQ(Logged(), "inpool : coin\ninpool : coin\n");
  EXPECT_FALSE(first->IsActive());

  // With false as the last argument the pool is passed over and a new coin is made. The calls
  // after it get first and then second, in the order they were parked.
  EXPECT_NE(manager.InstanceObj("coin", shelf, false), first);
  EXPECT_EQ(manager.InstanceObj("coin", shelf), first);
  EXPECT_EQ(first->Parent(), shelf);
  EXPECT_EQ(first->LocalPosition(), Vec3());
  EXPECT_EQ(manager.InstanceObj("coin"), second);
  EXPECT_TRUE(second->IsActive());
  EXPECT_EQ(second->Parent()->Name(), "root");
  EXPECT_EQ(Logged(), "outpool : coin\noutpool : coin\n");
  EXPECT_EQ(manager.InstanceObj("coin")->Parent(), nullptr);  // none was left

  // A coin that is in use and a stone, which has no pool, are reported and nothing more happens.
  manager.OutPool(second->Get<ResourceTag>());
  manager.OutPool(manager.InstanceObj("stone")->Get<ResourceTag>());
  EXPECT_EQ(Logged(),
            "GG Resource Error : pool dont has obj : coin kept/root/coin\n"
            "RESOUCE_MANAGER: LOAD : stone\nGG Resource Error : not has pool : stone\n");
}

TEST_F(ResourceManagerTest, TemplatesStayWhileSomethingOfThemIsLeft) {
  manager.SetSustainedResIdList({"coin"});
  manager.PreLoadSustainedRes();
  const Ref<Object> coin = manager.InstanceObj("coin"), one = manager.InstanceObj("stone"),
                    other = manager.InstanceObj("stone"), cloud = manager.InstanceObj("cloud");
  // Each template is loaded once: the coin was preloaded, and the second stone uses what the first
  // has loaded.
  EXPECT_EQ(Logged(),
            "RESOUCE_MANAGER: LOAD : coin\nRESOUCE_MANAGER: LOAD : stone\nRESOUCE_MANAGER: LOAD : cloud\n");
  // With false the coin is destroyed instead of parked. It was the last one, yet its template is
  // not released, because it is in the sustained list.
  manager.DestoryInstanceObj(coin, false);
  manager.DestoryInstanceObj(one);
  manager.DestoryInstanceObj(cloud);  // carries no tag
  EXPECT_EQ(Logged(), "");
  EXPECT_FALSE(coin || one);
  EXPECT_TRUE(cloud);
  manager.DestoryInstanceObj(other);
  // The template of the stones goes only with the last of them.
  EXPECT_EQ(Logged(), "RESOUCE_MANAGER: BEGIN RELEASE : stone\nRESOUCE_MANAGER: RELEASE : stone\n");
  EXPECT_EQ(manager.InstanceObj("what"), nullptr);
}

TEST_F(ResourceManagerTest, NothingOutlivesAGame) {
  ResourceManager other;
  const size_t before = world.All<Component>(Inactive::Include).size();
  std::vector<Ref<Object>> coins;
  // The loop makes one coin more than a pool holds, the odd ones by manager and the others by
  // other. All go back to manager, which must also take those it has not made.
  for (size_t i = 0; i <= ResourceManager::kPoolMaxNumber; ++i)
    coins.push_back((i % 2 ? manager : other).InstanceObj("coin"));
  for (const Ref<Object>& coin : coins) manager.DestoryInstanceObj(coin);
  world.EndFrame();
  EXPECT_TRUE(coins.front());
  EXPECT_FALSE(coins.back());  // one too many to park
  other.InstanceObj("stone");
  manager.ReleaseAll();
  other.ReleaseAll();
  world.EndFrame();
  EXPECT_EQ(world.All<Component>(Inactive::Include).size(), before);
}

}  // namespace
}  // namespace seaside
