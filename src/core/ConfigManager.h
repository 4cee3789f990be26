#pragma once
#include "core/PlayerStaticConfig.h"
#include "core/Singleton.h"

#include <string>
#include <vector>

namespace seaside {

// Holds the player's settings, the consent, and what was chosen for a new game.
class ConfigManager : public SingletonManager<ConfigManager> {
 public:
  PlayerStaticConfig& PlayerConfig() { return _playerConfig; }
  LanguageType TLanguage() const;

  static bool HasPrivacyConsent();
  bool HasAccessYinsi() const { return _hasAccessYinsi; }
  void SetHasAccessYinsi(bool hasAccess) { _hasAccessYinsi = hasAccess; }
  int PermissionStatus() const { return _permission_status; }  // 0 not asked, 1 granted, 2 refused
  void SetPermissionStatus(int status) { _permission_status = status; }

  // The chosen clothes, colours and sex; the save id and name go into the save and come back from it.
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
