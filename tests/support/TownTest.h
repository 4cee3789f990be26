/*
 * Keeps one headless engine and one data folder for a whole suite, and offers the basic access to
 * people and the bag that the other fixtures build on. SetUpTestSuite creates both and runs frames
 * until the game has begun; TearDownTestSuite drops them. Each test has its own listener for
 * logged exceptions, and whatever it has collected by the end fails that test.
 */
#pragma once
#include "characters/PawnManager.h"
#include "core/Game.h"
#include "core/InGameManager.h"
#include "core/time/ClockManager.h"
#include "engine/Engine.h"
#include "engine/assets/Scenes.h"
#include "engine/base/Log.h"
#include "engine/scene/World.h"
#include "engine/time/Tasks.h"
#include "items/bags/BegItem.h"
#include "items/bags/TBeg.h"
#include "support/DataFolder.h"

#include <gtest/gtest.h>

#include <optional>

namespace seaside {

// Collects everything that is logged at this level or above while it exists.
class Heard {
 public:
  explicit Heard(LogLevel least = LogLevel::Warning)
      : _id(Log::OnEntry().Add(Owner(), [this, least](const LogEntry& entry) {
          if (entry.level >= least) lines.push_back(entry.message);
        })) {}
  // The handler holds a pointer to this object, so it must be removed before the object is gone.
  ~Heard() { Log::OnEntry().Remove(_id); }
  std::vector<std::string> lines;

 private:
  int _id;
};

// One running game for all tests of a suite.
class TownTest : public testing::Test {
 protected:
  static void SetUpTestSuite() {
    Log::SetPrinted(LogLevel::Exception);
    folder.emplace();
    engine.emplace(Engine::Options{.screen = {.headless = true}, .seed = 1});
    Tasks::instance().SetWaiting(true);
    Scenes::instance().Switch("mainscene");
    // Gives the game 600 frames of 1/60 second, thus 10 seconds of game time, to begin, so a
    // failed start ends in an error and not in an endless loop.
    for (int frame = 0; frame < 600 && !InGameManager::instance; ++frame) RunFrame();
    ASSERT_TRUE(InGameManager::instance) << "no game began";
  }
  static void TearDownTestSuite() {
    // The engine goes first, while its data folder still exists.
    engine.reset();
    folder.reset();
  }
  ~TownTest() override {
    // Runs after the destructors of derived fixtures, so exceptions logged during their cleanup
    // count as well.
    for (const std::string& fault : faults.lines) ADD_FAILURE() << fault;
  }

  static void RunFrame(float seconds = 1 / 60.f) { engine->RunFrame(seconds); }
  // The name must belong to a known person, as the result is dereferenced unchecked.
  static PlayerState& Person(std::string_view nameId) {
    return *PawnManager::instance->GetPlayerByPeopleNameId(nameId);
  }

  static TBeg& Bag() { return *MainBag(); }
  static std::shared_ptr<BegItem> Stack(const std::string& id, int number = 1) {
    const auto item = std::make_shared<BegItem>(id);
    item->number = number;
    return item;
  }
  static std::shared_ptr<BegItem> PutInBag(const std::string& id, int number = 1, TBeg& bag = Bag()) {
    const auto item = Stack(id, number);
    bag.AddItem(item);
    return item;
  }
  static int Holds(std::string_view id) { return Bag().GetItemNumber(id); }

  inline static std::optional<DataFolder> folder;
  inline static std::optional<Engine> engine;
  // Built before the constructor body of any derived fixture, so it also hears exceptions from
  // their preparations.
  Heard faults{LogLevel::Exception};  // the game goes on after one, but a test that leaves any here fails
};

}  // namespace seaside
