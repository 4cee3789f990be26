/*
 * Checks how long a loaded sound is kept and who is told of its arrival. Load() requests the same
 * sound each time and counts the callbacks in heard, which run only when Wait() delivers the
 * tasks.
 */
#include "core/resources/AsyncHandleManager.h"
#include "engine/audio/Audio.h"
#include "engine/scene/World.h"
#include "engine/time/Tasks.h"

#include <gtest/gtest.h>

namespace seaside {
namespace {

struct AsyncHandleManagerTest : testing::Test {
  void Wait() {
    tasks.SetWaiting(true);
    for (int frame = 0; frame < 3; ++frame) tasks.Deliver();
  }
  std::shared_ptr<AsyncResHandle> Load(int& heard, Owner owner = {}) {
    return manager.CreateAsyncRes("click", owner, [&](const std::shared_ptr<const Sound>&) { ++heard; });
  }

  Tasks tasks;
  Sounds sounds;
  Audio audio{true};
  World world;
  AsyncHandleManager& manager = *world.Create("manager")->Add<AsyncHandleManager>();
};

TEST_F(AsyncHandleManagerTest, ALoadStaysAsLongAsSomeoneHoldsIt) {
  int heard = 0;
  std::shared_ptr<AsyncResHandle> kept = Load(heard), other = Load(heard);
  EXPECT_EQ(heard, 0);
  Wait();
  EXPECT_EQ(heard, 2);

  const std::weak_ptr<SoundLoad> load = manager.FindAsyncRes(kept)->_handle,
                                 otherLoad = manager.FindAsyncRes(other)->_handle;
  // Dropping the last handle frees nothing by itself. The load stays until the manager next looks
  // for unused ones.
  other = nullptr;
  EXPECT_FALSE(otherLoad.expired());
  manager.CheckAndReleaseAllUnUsedRes();
  EXPECT_TRUE(otherLoad.expired());
  EXPECT_FALSE(load.expired());
  manager.ReleaseAsyncRes(kept);
  // A second release of the same handle must do no harm.
  manager.ReleaseAsyncRes(kept);
  EXPECT_TRUE(load.expired());
  EXPECT_EQ(manager.FindAsyncRes(kept), nullptr);
}

TEST_F(AsyncHandleManagerTest, WhoeverLetGoHearsNothing) {
  int heard = 0;
  // There are three ways to let go before delivery: this handle is released, the next is dropped
  // at once, and the third is kept but its owner is destroyed.
  const std::shared_ptr<AsyncResHandle> released = Load(heard);
  Load(heard);
  const Ref<Object> listener = world.Create("listener");
  const std::shared_ptr<AsyncResHandle> kept = Load(heard, listener);
  manager.ReleaseAsyncRes(released);
  listener->DestroyNow();
  Wait();
  EXPECT_EQ(heard, 0);
}

}  // namespace
}  // namespace seaside
