/*
 * Runs random worlds whose components change the tree from inside their own hooks, and counts the
 * hooks that come out of order. Restless keeps its state in life and adds to faults when a hook
 * finds another state than it needs; Act may then do one random thing to an object, often one from
 * the shared list. The test fills that list, runs steps and frames, and at the end wants no faults
 * and no component left alive.
 */
#include "engine/base/Log.h"
#include "engine/scene/World.h"

#include <gtest/gtest.h>

#include <random>

namespace seaside {
namespace {

std::mt19937 chance(1);
int Pick(int count) { return static_cast<int>(chance() % static_cast<unsigned>(count)); }

std::vector<Ref<Object>> objects;
Ref<Object> Any() { return objects[static_cast<size_t>(Pick(static_cast<int>(objects.size())))]; }

// Does something at random to the tree in any of its hooks, and notices when its own life goes out of order.
struct Restless : Component {
  enum class Life { New, Off, On, Over } life = Life::New;
  bool isStarted = false;
  static inline int alive = 0, faults = 0, hooks = 0, nested = 0;

  Restless() { ++alive; }
  // Ending in New is fine, as such a component was never woken; once it is woken, OnDestroy has to
  // come before this.
  ~Restless() override {
    --alive;
    faults += life == Life::Off || life == Life::On;
  }
  void Go(Life from, Life to) {
    faults += life != from;
    life = to;
    Act(30);
  }
  void OnWake() override { Go(Life::New, Life::Off); }
  void OnEnable() override { Go(Life::Off, Life::On); }
  void OnStart() override {
    faults += std::exchange(isStarted, true);
    Act(30);
  }
  void OnFixedStep() override { OnFrame(); }
  void OnFrame() override {
    faults += !isStarted || life != Life::On;
    Act(10);
  }
  void OnDisable() override { Go(Life::On, Life::Off); }
  void OnDestroy() override { Go(Life::Off, Life::Over); }

  void Act(int percent) {
    ++hooks;
    if (Pick(100) >= percent || nested > 6) return;
    // A guard object, so that the depth goes down again on each return and also on the throw
    // below.
    struct Nest {
      Nest() { ++nested; }
      ~Nest() { --nested; }
    } nest;
    // The list can hold empty references: an empty one leads to the throw, an empty other takes
    // the object out of its parent.
    const Ref<Object> one = Pick(4) ? Any() : Ref<Object>(Host()), other = Any();
    switch (one ? Pick(12) : 0) {
      case 0:
        throw std::runtime_error("restless");
      case 1:
        return one->DestroyNow();
      case 2:
        return one->Destroy();
      case 3:
        return one->SetActive(Pick(2));
      case 4:
        return one->SetParent(other, Pick(2) ? Keep::World : Keep::Local);
      case 5:
        return one->SetSiblingIndex(Pick(4));
      case 6:
        return one->SetName(std::to_string(Pick(9)));
      case 7:
        return void(World::instance().Find(std::to_string(Pick(9))));
      case 8:
        return void(World::instance().Create("new", one)->Add<Restless>());
      case 9:
        return void(one->Add<Restless>());
      case 10:
        if (const Ref<Restless> found = one->Get<Restless>()) found->Destroy();
        return;
      default:
        if (const Ref<Restless> found = one->Get<Restless>()) found->SetEnabled(Pick(2));
    }
  }
};

TEST(LifeTest, KeepsItsOrderWhateverHooksDo) {
  Log::SetPrinted(static_cast<LogLevel>(static_cast<int>(LogLevel::Exception) + 1));  // nothing at all
  for (int round = 0; round < 10; ++round) {
    World world;
    objects.assign(1, nullptr);
    for (int frame = 0; frame < 200; ++frame) {
      while (objects.size() < 40) {
        objects.push_back(world.Create(std::to_string(Pick(9)), Any()));
        objects.back()->Add<Restless>();
      }
      for (int steps = Pick(3); steps > 0; --steps) world.RunFixedStep();
      world.RunFrame();
      if (Pick(60) == 0) world.OpenScene(world.AddScene("next"));
      world.EndFrame();
      std::erase_if(objects, [](const Ref<Object>& object) { return !object; });
      // Keeps the list from being empty, as Pick(0) would divide by zero, and lets Any return no
      // object now and then.
      objects.push_back(nullptr);
    }
  }
  Log::SetPrinted(LogLevel::Info);
  EXPECT_GT(Restless::hooks, 10000);
  EXPECT_EQ(Restless::faults, 0);
  EXPECT_EQ(Restless::alive, 0);
}

}  // namespace
}  // namespace seaside
