/*
 * Picks the current language from the settings, makes an unused id for a new save, and lists the
 * fields that are described to Fields.
 */
#include "core/ConfigManager.h"

#include "core/save/SaveDocument.h"
#include "engine/base/Dates.h"
#include "engine/scene/Fields.h"

namespace seaside {

REGISTER_COMPONENT(ConfigManager);

// The cast turns a negative index into a huge one, so a single comparison catches both ends: -1
// falls back to Chinese_, as does an empty list.
LanguageType ConfigManager::TLanguage() const {
  const std::vector<LangConfig>& all = _playerConfig._allLangConfig;
  const auto index = static_cast<size_t>(_playerConfig._lang_index);
  return index < all.size() ? all[index].languageType : LanguageType::Chinese_;
}

// Can be asked before the manager exists; the answer is then no.
bool ConfigManager::HasPrivacyConsent() { return instance && instance->HasAccessYinsi(); }

void ConfigManager::CreateArchiveUUID() {
  _archive_uuid = FormatDate("yyyy_MM_dd_HH_mm_ss");
  // A clock that was set back can come to the second of another life.
  std::error_code error;
  while (std::filesystem::exists(SaveDocument::FileOf(_archive_uuid), error)) _archive_uuid += "_";
}

void ConfigManager::Describe(Fields& fields) {
  FIELDS(_playerConfig, _hasAccessYinsi, _permission_status, _start_equipments, skin_col_index,
         hair_col_index, gender, _player_set_name, _archive_uuid);
}

}  // namespace seaside
