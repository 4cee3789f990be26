/*
 * A selectable cell that holds one save: setting it redraws the cell, and a click handler can read
 * it back to learn what was chosen.
 */
#pragma once
#include "front/CanSelectButtonCell.h"

#include <memory>

namespace seaside {

struct CacheDataFile;

// A saved game on the title screen.
class CachedataCell : public CanSelectButtonCell {
 public:
  // Null until a save is set.
  std::shared_ptr<CacheDataFile> TCacheDataFile() const { return _cacheDataFile; }
  void SetTCacheDataFile(std::shared_ptr<CacheDataFile> slot);

  void Describe(Fields& fields) override;

 private:
  void updateUI();

  Ref<Label> txt_title, txt_playerName;
  Ref<Image> img_tex;
  std::shared_ptr<CacheDataFile> _cacheDataFile;
  Ref<Object> _tag_cloudsave;
};

}  // namespace seaside
