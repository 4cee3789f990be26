/*
 * Gives up a save's thumbnail: its picture shrinks to one clear pixel, unless it is "white".
 */
#include "core/save/CacheDataFile.h"

#include "engine/draw/Picture.h"

namespace seaside {

void CacheDataFile::Release() {
  static constexpr uint32_t kClear = 0;
  if (img_tex && img_tex->id != "white" && Pictures::IsRunning())
    Pictures::instance().Set(img_tex->id, 1, 1, &kClear);
  img_tex = nullptr;
}

}  // namespace seaside
