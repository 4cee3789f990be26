/*
 * Links an entry to its tag; set _sprite first, as later changes don't reach the tag.
 */
#include "ui/cells/MapItemData.h"

#include "engine/ui/Image.h"
#include "ui/cells/MapTag.h"

namespace seaside {

void MapItemData::SetTMapTag(Ref<MapTag> tag) {
  _mapTag = tag;
  if (tag && tag->Sprite()) tag->Sprite()->SetSprite(_sprite);
}

}  // namespace seaside
