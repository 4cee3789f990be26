/*
 * Fills a list cell with one saved game: its total time, the player's name, a picture and a mark
 * for cloud saves.
 */
#include "front/CachedataCell.h"

#include "core/save/CacheDataFile.h"
#include "engine/scene/Fields.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"

namespace seaside {

REGISTER_COMPONENT(CachedataCell);

void CachedataCell::SetTCacheDataFile(std::shared_ptr<CacheDataFile> slot) {
  _cacheDataFile = std::move(slot);
  updateUI();
}

void CachedataCell::updateUI() {
  // Setting null doesn't clear the cell: the texts and picture of the previous save stay.
  if (!_cacheDataFile) return;
  txt_title->SetText(_cacheDataFile->total_time.ToStr());
  txt_playerName->SetText(_cacheDataFile->player_name);
  img_tex->SetSprite(_cacheDataFile->img_tex);
  _tag_cloudsave->SetActive(_cacheDataFile->is_cloud_save);
}

void CachedataCell::Describe(Fields& fields) {
  CanSelectButtonCell::Describe(fields);
  FIELDS(txt_title, txt_playerName, img_tex, _tag_cloudsave);
}

}  // namespace seaside
