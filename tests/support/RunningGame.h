/*
 * Starts a headless engine with a fixed seed for each test and runs frames until the game's
 * manager exists.
 */
#pragma once
#include "characters/PawnManager.h"
#include "core/Game.h"
#include "core/InGameManager.h"
#include "core/time/ClockManager.h"
#include "engine/Engine.h"
#include "engine/assets/Scenes.h"
#include "engine/base/Log.h"
#include "support/DataFolder.h"

#include <gtest/gtest.h>

#include <optional>

namespace seaside {

// The whole game, from its main scene.
class RunningGameTest : public testing::Test {
 protected:
  RunningGameTest() {
    Log::SetPrinted(LogLevel::Exception);
    engine.emplace(Engine::Options{.screen = {.headless = true}, .seed = 1});
    Scenes::instance().Switch("mainscene");
    while (!InGameManager::instance) engine->RunFrame(kFrame);
  }
  static constexpr float kFrame = 1 / 60.f;
  static int Locks() { return Hero()._lockPlayerInputNum; }

  // Declared before the engine, and so destroyed after it: the folder is still there while the
  // engine shuts down.
  const DataFolder folder;
  std::optional<Engine> engine;
};

}  // namespace seaside
