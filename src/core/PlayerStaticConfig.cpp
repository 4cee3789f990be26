/*
 * Keeps the player's settings in one JSON file in the data folder, apart from the saved games' own
 * state. SavePlayerConfig writes the members together with two values that belong to
 * ConfigManager, and LoadPlayerConfig puts them back in both places. The language list has to be
 * filled before loading, because the stored index is checked against it. Failures to read or write
 * are logged and don't stop the game.
 */
#include "core/PlayerStaticConfig.h"

#include "core/ConfigManager.h"
#include "engine/base/Files.h"
#include "engine/base/Log.h"
#include "engine/base/Numbers.h"
#include "engine/scene/Fields.h"

namespace seaside {

namespace {
Files::Path ConfigFile() { return Files::Data() / "player_config.pconfig"; }
}  // namespace

// The argument's value is unused; its type alone selects this overload.
std::vector<const char*> NamesOf(LanguageType) {
  return {"Chinese_", "English_", "Japanese_", "Koeran_", "Traditional_Chinese_"};
}

void ResolutionConfig::Describe(Fields& fields) { FIELDS(width, height, txt); }

void LangConfig::Describe(Fields& fields) { FIELDS(languageType, languageStr); }

// The error_code form doesn't throw; a failed query counts as no file.
bool PlayerStaticConfig::CheckHasPlayerConfig() const {
  std::error_code error;
  return std::filesystem::exists(ConfigFile(), error);
}

// Leaves an existing file alone, even a damaged one.
void PlayerStaticConfig::CheckAndCreatePlayerConfig() {
  if (!CheckHasPlayerConfig()) SavePlayerConfig();
}

// The volumes are limited in the file only: a _bgm_ratio of 1.3 is stored as 1, and the member
// stays 1.3. Without a ConfigManager, its two values are stored as false and 0.
void PlayerStaticConfig::SavePlayerConfig() {
  const Ref<ConfigManager> config = ConfigManager::instance;
  Json json = Json::MakeObject({{"language_index", _lang_index},
                                {"resolution_index", _resolution_index},
                                {"is_window", _is_window},
                                {"bgm_ratio", Clamp01(_bgm_ratio)},
                                {"sound_ratio", Clamp01(_sound_ratio)},
                                {"is_vsync", _is_vsync},
                                {"use_cloud_save", _use_cloudsave},
                                {"has_access_yinsi", config && config->HasAccessYinsi()},
                                {"permission_status", config ? config->PermissionStatus() : 0}});
  // Written only when true; loading takes a missing key as false.
  if (_fills_screen) json["fills_screen"] = true;
  _isSaved = Files::Write(ConfigFile(), json.Write());
  if (_isSaved) return;
  Log::Error("save config ByteArrayToFile failed");
  Log::Warning("save config file failed");
}

// Values are assigned one by one, so after an exception the settings read before it keep their new
// values and the later ones their old.
void PlayerStaticConfig::LoadPlayerConfig() {
  std::string text;
  if (!Files::Read(ConfigFile(), text))
    return Log::Warning("the settings can't be read: " + ConfigFile().string());
  try {
    const Json json = Json::Parse(text);
    const int language = json.Get("language_index", _lang_index);
    // With five languages, 0 to 4 are accepted; for 7 or -1 the current language stays.
    if (language >= 0 && language < static_cast<int>(_allLangConfig.size())) _lang_index = language;
    _resolution_index = json.At("resolution_index").AsInt();
    _is_window = json.At("is_window").AsBool();
    _bgm_ratio = json.At("bgm_ratio").AsFloat();
    _sound_ratio = json.At("sound_ratio").AsFloat();
    // These keys may be absent, and the present value is then kept.
    if (json.Has("is_vsync")) _is_vsync = json["is_vsync"].AsBool();
    if (json.Has("use_cloud_save")) _use_cloudsave = json["use_cloud_save"].AsBool();
    const Ref<ConfigManager> config = ConfigManager::instance;
    if (config && json.Has("has_access_yinsi")) config->SetHasAccessYinsi(json["has_access_yinsi"].AsBool());
    if (config && json.Has("permission_status"))
      config->SetPermissionStatus(json["permission_status"].AsInt());
    _fills_screen = json.Get("fills_screen", false);
  } catch (const std::exception& error) {
    Log::Warning(std::string("the settings are damaged: ") + error.what());
  }
}

// Deletes only the file; the settings in memory stay, and the next save creates it again.
void PlayerStaticConfig::RemoveArchiveFile() {
  std::error_code error;
  std::filesystem::remove(ConfigFile(), error);
}

// Leaves out _isSaved, which only holds the result of the last write.
void PlayerStaticConfig::Describe(Fields& fields) {
  FIELDS(_allResoltionConfig, _allLangConfig, _lang_index, _resolution_index, _is_window, _fills_screen,
         _is_vsync, _use_cloudsave, _bgm_ratio, _sound_ratio);
}

}  // namespace seaside
