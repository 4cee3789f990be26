#pragma once
#include <string>
#include <vector>

namespace seaside {

class Fields;

enum class LanguageType { Chinese_, English_, Japanese_, Koeran_, Traditional_Chinese_ };
std::vector<const char*> NamesOf(LanguageType);

struct ResolutionConfig {
  int width = 0, height = 0;
  std::string txt;
  void Describe(Fields& fields);
};

struct LangConfig {
  LanguageType languageType = LanguageType::Chinese_;
  std::string languageStr;
  void Describe(Fields& fields);
};

// The player's settings, and the file that stores them, "player_config.pconfig".
class PlayerStaticConfig {
 public:
  std::vector<ResolutionConfig> _allResoltionConfig;
  std::vector<LangConfig> _allLangConfig;
  int _lang_index = 0;         // an index of _allLangConfig
  int _resolution_index = 0;   // an index of _allResoltionConfig
  bool _is_window = false;     // only kept: older files hold false, though the game was in a window
  bool _fills_screen = false;  // chosen with F11
  bool _is_vsync = false;
  bool _use_cloudsave = false;
  float _bgm_ratio = 0.5f;  // 0 to 1
  float _sound_ratio = 0.5f;

  bool CheckHasPlayerConfig() const;
  void CheckAndCreatePlayerConfig();
  void SavePlayerConfig();
  bool IsSaved() const { return _isSaved; }  // false if the file could not be written
  // Reads a damaged file up to the fault. The settings after it keep their values.
  void LoadPlayerConfig();
  void RemoveArchiveFile();

  void Describe(Fields& fields);

 private:
  bool _isSaved = true;
};

}  // namespace seaside
