/*
 * Runs a headless engine with the game's manager and checks what becomes of logged errors. With
 * consent they are written as numbered reports to JSON files in a temporary data folder, which the
 * tests read back. A setting decides whether an error also ends the run.
 */
#include "core/ConfigManager.h"
#include "core/ExceptionHandler.h"
#include "core/TotalGameManager.h"
#include "engine/Engine.h"
#include "engine/base/Files.h"
#include "engine/scene/Fields.h"
#include "engine/time/Tasks.h"
#include "platform/Platform.h"
#include "support/DataFolder.h"

#include <gtest/gtest.h>

namespace seaside {
namespace {

class ExceptionHandlerTest : public testing::Test {
 protected:
  ExceptionHandlerTest() {
    Log::SetPrinted(LogLevel::Exception);
    // Resets the shared platform before the engine starts on it. The manager comes last, since it
    // needs the running engine.
    Platform::instance() = Platform();
    engine.emplace(Engine::Options{.screen = {.headless = true}, .seed = 1});
    Tasks::instance().SetWaiting(true);
    TotalGameManager::CheckAndCreateTotalGameManager();
  }
  // Returns what the last frame said about going on. A frame lasts 0.1 seconds.
  bool Run(int frames) {
    bool goesOn = true;
    for (int i = 0; i < frames; ++i) goesOn = engine->RunFrame(0.1f);
    return goesOn;
  }
  static Json Reports(const char* className) {
    std::string text;
    return Files::Read(Files::Data() / "cloud" / (std::string(className) + ".json"), text) ? Json::Parse(text)
                                                                                           : Json();
  }
  static ExceptionHandler& Handler() { return *TotalGameManager::instance->TExceptionHandler(); }

  // Declared before the engine, so it is destroyed after it and the folder outlasts whatever the
  // engine still writes.
  const DataFolder folder;
  std::optional<Engine> engine;
};

TEST_F(ExceptionHandlerTest, EachErrorIsReportedOnceAndOnlyWithConsent) {
  Log::Error("unheard");
  Handler().UploadWarnning("unheard");
  ConfigManager::instance->SetHasAccessYinsi(true);
  // Of these three rounds one crash and one warning remain: repeats are dropped, a plain warning
  // isn't reported, and the render texture message is ignored. What came before the consent is not
  // made up for later.
  for (int i = 0; i < 3; ++i) {
    Log::Error("a fault");
    Log::Warning("no fault");
    Log::Error("Releasing render texture that is in use");
    Handler().UploadWarnning("AIController Tick Error");
    Run(2);
  }
  Log::Exception("another fault", "town/person");
  // Two seconds, longer than an error needs to end the run in the next test.
  EXPECT_TRUE(Run(20));  // and the game goes on
  const Json crashes = Reports("game_crash"), warnings = Reports("game_warning");
  ASSERT_EQ(crashes.Size(), 2u);
  const std::string report = crashes["2"]["content"].AsText();
  EXPECT_NE(report.find("[type]:Exception\r\n\n[message]:another fault\r\n\n[stack_trace]:town/person\r\n\n"),
            report.npos);
  EXPECT_FALSE(crashes["1"].Has("user_id"));
  ASSERT_EQ(warnings.Size(), 1u);
  EXPECT_EQ(warnings["1"]["content"].AsText(), "AIController Tick Error");
}

TEST_F(ExceptionHandlerTest, AnErrorEndsTheRunWhereThatIsWanted) {
  FromJson(Handler(), Json::MakeObject({{"IsQuitWhenExpection", true}}), nullptr, "");
  Log::Error("a fault");
  // The run still goes on after 1.4 seconds and has ended by 1.7, which leaves time between the
  // error and the end.
  EXPECT_TRUE(Run(14));
  EXPECT_FALSE(Run(3));
}

}  // namespace
}  // namespace seaside
