/*
 * Checks the settings file: what is written, what comes back, and how far a damaged file is read.
 * The fixture makes a data folder and a ConfigManager in a world of its own. The tests change the
 * settings, save or overwrite the file, load it and look at the fields again.
 */
#include "core/ConfigManager.h"
#include "engine/base/Files.h"
#include "engine/base/Json.h"
#include "engine/scene/World.h"
#include "support/DataFolder.h"

#include <gtest/gtest.h>

namespace seaside {
namespace {

struct PlayerStaticConfigTest : testing::Test {
  PlayerStaticConfigTest() {
    settings._allLangConfig = {{LanguageType::Chinese_, ""}, {LanguageType::English_, ""}};
  }
  // The order of these members matters: the folder must be there before the path is built, and the
  // settings belong to the manager, which lives in the world.
  const DataFolder folder;
  World world;
  Ref<ConfigManager> manager = world.Create("settings")->Add<ConfigManager>();
  PlayerStaticConfig& settings = manager->PlayerConfig();
  const Files::Path file = Files::Data() / "player_config.pconfig";
};

TEST_F(PlayerStaticConfigTest, WhatIsSetComesBack) {
  settings._lang_index = 1;
  settings._resolution_index = 2;
  settings._is_window = settings._use_cloudsave = true;
  // Both volumes lie outside 0 to 1 and are written as 1.0 and 0.0.
  settings._bgm_ratio = 1.7f;
  settings._sound_ratio = -0.2f;
  manager->SetHasAccessYinsi(true);
  manager->SetPermissionStatus(2);
  settings.CheckAndCreatePlayerConfig();
  std::string text;
  ASSERT_TRUE(Files::Read(file, text));
  EXPECT_EQ(text,
            R"({"language_index":1,"resolution_index":2,"is_window":true,"bgm_ratio":1.0,"sound_ratio":0.0,)"
            R"("is_vsync":false,"use_cloud_save":true,"has_access_yinsi":true,"permission_status":2})");
  settings._lang_index = 0;
  settings._sound_ratio = 0.5f;
  manager->SetHasAccessYinsi(false);
  // If the file were written again here, the changed values above would replace the saved ones,
  // and the load would not bring back English, silence and consent.
  settings.CheckAndCreatePlayerConfig();  // is there: nothing happens
  settings.LoadPlayerConfig();
  EXPECT_EQ(manager->TLanguage(), LanguageType::English_);
  EXPECT_EQ(settings._sound_ratio, 0);
  EXPECT_TRUE(ConfigManager::HasPrivacyConsent());

  // The text above has no entry for this while it is false, so true has to be saved and loaded for
  // itself.
  settings._fills_screen = true;
  settings.SavePlayerConfig();
  settings._fills_screen = false;
  settings.LoadPlayerConfig();
  EXPECT_TRUE(settings._fills_screen);
}

TEST_F(PlayerStaticConfigTest, ADamagedFileIsReadUpToTheFault) {
  // Text that isn't a complete JSON object changes nothing. Otherwise entries are read in a fixed
  // order up to the first one that is missing or of the wrong kind: without a proper is_window the
  // resolution is taken, but the music keeps its 0.5. A missing language_index doesn't stop the
  // reading, nor does one out of range, and unknown entries are ignored. Loading doesn't limit the
  // volume, so 2.5 stays.
  const struct {
    const char* text;
    int resolution;
    float music;
    bool isVsync;
  } cases[] = {
      {"", 7, 0.5f, false},
      {R"({"resolution_index":1,"is_window":tr)", 7, 0.5f, false},
      {"[1]", 7, 0.5f, false},
      {R"({"resolution_index":1,"bgm_ratio":0.1,"sound_ratio":0.1})", 1, 0.5f, false},
      {R"({"resolution_index":1,"is_window":"yes","bgm_ratio":0.1,"sound_ratio":0.1})", 1, 0.5f, false},
      {R"({"resolution_index":1,"is_window":true,"bgm_ratio":2.5,"sound_ratio":1})", 1, 2.5f, false},
      {R"({"language_index":99,"resolution_index":1,"is_window":true,"bgm_ratio":0,"sound_ratio":0,"is_vsync":true,"new":[]})",
       1, 0, true}};
  for (const auto& [text, resolution, music, isVsync] : cases) {
    // Values that differ from those in the texts, so that a field left alone can be told from one
    // that was read.
    settings._lang_index = 1;
    settings._resolution_index = 7;
    settings._bgm_ratio = 0.5f;
    settings._is_vsync = false;
    Files::Write(file, text);
    settings.LoadPlayerConfig();
    EXPECT_EQ(settings._resolution_index, resolution) << text;
    EXPECT_EQ(settings._bgm_ratio, music) << text;
    EXPECT_EQ(settings._is_vsync, isVsync) << text;
    EXPECT_EQ(manager->TLanguage(), LanguageType::English_) << text;
  }
}

}  // namespace
}  // namespace seaside
