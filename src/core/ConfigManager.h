#pragma once
#include "core/PlayerStaticConfig.h"
#include "core/Singleton.h"

#include <string>
#include <vector>

namespace seaside {

// Holds the player's settings, the answer to the consent question, and what was chosen for a new game.
class ConfigManager : public SingletonManager<ConfigManager> {
 public:
  PlayerStaticConfig& PlayerConfig() { return _playerConfig; }
  LanguageType TLanguage() const;

  static bool HasPrivacyConsent();
  bool HasAccessYinsi() const { return _hasAccessYinsi; }
  void SetHasAccessYinsi(bool hasAccess) { _hasAccessYinsi = hasAccess; }
  int PermissionStatus() const { return _permission_status; }  // 0: not asked yet, 1: agreed, 2: refused
  void SetPermissionStatus(int status) { _permission_status = status; }

  // The chosen clothes, colours and sex. The save id and the name are written to the save and read back from
  // it.
  std::vector<std::string> _start_equipments;
  int skin_col_index = 0, hair_col_index = 0;
  bool gender = false;  // true: male
  std::string _player_set_name;
  std::string _archive_uuid;

  void CreateArchiveUUID();
  void SolveGameConfig() {}
  void SaveGameConfig() {}

  void Describe(Fields& fields) override;

 private:
  PlayerStaticConfig _playerConfig;
  bool _hasAccessYinsi = false;
  int _permission_status = 0;
};

}  // namespace seaside
